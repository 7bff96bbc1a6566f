// Shows the quests that the server counts as done, each in a popup of its own; not while the player is busy:
//   AchievementManager::suppress = true;      // a fight begins
//   AchievementManager::suppress = false;     // it is over, and the world is to be seen again
//   AchievementManager::checkAchievements();
#pragma once
#include "core/ui/Holds.h"
#include "tamlings/tamlings.h"

namespace tamlings {

class AchievementManager {
public:
    static void init(Object* owner);  // listens as long as it lives; the game does so from its start on
    static void checkAchievements();  // shows all that have come, one after the other
    static void queueUpAchievements(const Value& list);
    static inline bool suppress = true;  // until there is a world
    // Greater news comes first: quests wait while one of these lives. Then call checkAchievements().
    [[nodiscard]] static core::Hold wait();
    // Rewards count when they are told. So this is when what the server says of the player is what is seen.
    static bool allTold();
    static inline Signal<> signalPopupsClosed;  // the player has seen all that were shown together
};

}  // namespace tamlings
