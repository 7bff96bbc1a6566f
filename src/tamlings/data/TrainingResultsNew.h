// The result of training or evolving a creature.
#pragma once
#include "tamlings/tamlings.h"

namespace tamlings {

struct TrainingResultsNew {
    explicit TrainingResultsNew(const Value& data);
    int32_t playerTamlingID = 0;
    int32_t level = 0;             // reached
    Value xp;                      // as Tamling::update() takes it
    Value stats;                   // gained, by stat key
    Value ability;                 // learned by training; null: none
    std::vector<Value> abilities;  // learned by evolving
    int32_t trainingPointsNeeded = 0, abilitySlotCost = 0;
    bool evolved = false;
    std::string name;  // "": the creature keeps its own
    std::string evolutionName, nextEvolutionName, spriteAvatar, spriteBack, nextEvolutionAvatar;
    std::string code;
};

}  // namespace tamlings
