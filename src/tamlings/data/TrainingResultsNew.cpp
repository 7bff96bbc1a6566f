/*
 * Reads the outcome of a training or evolution once, in the constructor; xp, stats, ability and
 * abilities stay raw Values for whoever applies them, and the rest goes into typed fields.
 */
#include "tamlings/data/TrainingResultsNew.h"

namespace tamlings {

TrainingResultsNew::TrainingResultsNew(const Value& data)
    : xp(data["xp"]), stats(data["stats"]), ability(data["ability"]), abilities(data["abilities"].items()) {
    data.read("player_tamling_id", playerTamlingID);
    data.read("level", level);
    data.read("training_points_needed", trainingPointsNeeded);
    data.read("ability_slot_cost", abilitySlotCost);
    data.read("evolved", evolved);
    data.read("name", name);
    data.read("evolution_name", evolutionName);
    data.read("next_evolution_name", nextEvolutionName);
    data.read("sprite_avatar", spriteAvatar);
    data.read("sprite_back", spriteBack);
    data.read("next_evolution_avatar", nextEvolutionAvatar);
    data.read("code", code);
}

}  // namespace tamlings
