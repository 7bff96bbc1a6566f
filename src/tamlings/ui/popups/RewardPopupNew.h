// Shows a reward.
#pragma once
#include "tamlings/data/TamlingsReward.h"
#include "tamlings/ui/screens/ScreenWindow.h"

namespace tamlings {

class RewardPopupNew : public ScreenWindow {
public:
    // The player has the reward from now on, even while the popup waits behind others. With process = false
    // it is only shown.
    explicit RewardPopupNew(const TamlingsReward& reward, Markup message = {}, bool process = true);
};

}  // namespace tamlings
