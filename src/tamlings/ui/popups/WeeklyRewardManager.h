// What the player has won in the arena, week by week and day by day.
#pragma once
#include "tamlings/tamlings.h"

namespace tamlings {

class WeeklyRewardManager {
public:
    static void init(Object* owner);  // listens as long as it lives
};

}  // namespace tamlings
