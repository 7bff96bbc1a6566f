// Quests that the server counts as done, each in a popup of its own.
#pragma once
#include "tamlings/tamlings.h"

namespace tamlings {

class AchievementManager {
public:
    static void init(Object* owner);  // listens as long as it lives
};

}  // namespace tamlings
