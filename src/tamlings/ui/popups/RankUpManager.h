// Keeps what the server tells of new ranks until there is a good moment to show it.
#pragma once
#include "tamlings/ui/popups/RankUp.h"

namespace tamlings {

class RankUpManager {
public:
    static void init(Object* owner);  // listens as long as it lives; the game does so from its start on
    static void checkForRankUp();     // shows all that have come, one after the other
    static std::vector<Ref<core::PopupWindow>> getQueueAsArray();  // the same, for the caller to show
    static inline Signal<int32_t> signalRankShown;                 // the newest: for the device's leaderboard
};

}  // namespace tamlings
