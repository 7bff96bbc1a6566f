// Shows what the player has won in the arena, week by week and day by day, when there is a good moment.
#pragma once
#include "tamlings/tamlings.h"

namespace tamlings {

class WeeklyRewardManager {
public:
    static void init(Object* owner);  // listens as long as it lives; the game does so from its start on
    static void checkRewards();       // shows all that have come, one after the other: the weekly ones first
};

}  // namespace tamlings
