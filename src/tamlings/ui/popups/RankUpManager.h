// New ranks of the player, each in a popup of its own.
#pragma once
#include "tamlings/tamlings.h"

namespace tamlings {

class RankUpManager {
public:
    static void init(Object* owner);                // listens as long as it lives
    static inline Signal<int32_t> signalRankShown;  // the newest: for the device's leaderboard
};

}  // namespace tamlings
