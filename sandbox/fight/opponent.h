// Chooses moves for computer opponents, by the share of health that each is expected to gain.
#pragma once
#include "sandbox/fight/fight.h"

namespace sandbox::fight {

// A row of "manners" in data/fight/bosses.json.
struct Manner {
    double clever = 0.95;  // how often it thinks at all
    double healsBelow = 0.4, switches = 0, heavy = 1, status = 1;
};
const Manner& mannerOf(const std::string& name);

Choice play(const Fight& fight, int side, const Manner& manner, Random& luck);

double worth(const Fighter& me, const Fighter& foe, const Fighter::Known& move, const Manner& manner);
double fits(const Fighter& a, const Fighter& b);  // a against b, by their elements alone

}  // namespace sandbox::fight
