// Tells what the player has been given.
#pragma once
#include "tamlings/data/TamlingsReward.h"
#include "tamlings/ui/screens/ScreenWindow.h"

namespace tamlings {

class RewardPopupNew : public ScreenWindow {
public:
    // The player has it from now on, also if the popup waits behind others; unless it is only shown.
    explicit RewardPopupNew(const TamlingsReward& reward, std::string message = {}, bool process = true);
};

}  // namespace tamlings
