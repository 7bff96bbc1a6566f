// Fighters: Tamlings at any level, and the opponents that players meet.
#pragma once
#include "sandbox/fight/fight.h"

namespace sandbox::fight {

const Value& foesData();  // data/fight/bosses.json: bosses, trainers of the arena, manners
const Value& speciesData(int tamling);

Fighter fighterOf(int tamling, int level);
// A creature of a player, as it is kept: with its relics, enchanted moves and wounds.
Fighter fighterOf(const Value& brief);
Fighter darkened(Fighter);                   // one wild one in forty
std::string nameOf(int tamling, int level);  // of its shape

// An opponent and how it plays.
struct Foe {
    std::string name, avatar = "/noURL", manner = "wild";
    std::vector<Fighter> team;
};
Foe wildFoe(const std::string& zone, const std::string& place, int level, Random& luck);  // place "": any
Foe tutorialFoe(int firstTamling);
Foe trainer(size_t number);                                                          // of the arena
Foe person(const Value& fight, const std::string& name, const std::string& avatar);  // somebody of the world
Foe boss(const std::string& element, int lostBefore = 0);                            // "zir": the last one

int experienceFor(const Fighter& beaten);
int experienceNeeded(int tamling, int level);

}  // namespace sandbox::fight
