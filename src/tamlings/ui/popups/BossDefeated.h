// Tells the story after a boss has been beaten.
#pragma once
#include "tamlings/ui/screens/ScreenWindow.h"

namespace tamlings {

class BossDefeated : public ScreenWindow {
public:
    // element: "earth", "nature", "water", "wind", "lightning" or "fire"; "zir" is the last boss.
    BossDefeated(const std::string& bossName, const std::string& element);
};

}  // namespace tamlings
