// A quest: how far the player has come, or that it is done. Then the reward is theirs once the popup stands.
#pragma once
#include "tamlings/data/Achievement.h"
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/ui/screens/ScreenWindow.h"

namespace tamlings {

TamlingsPlayer::Earned rewardOf(const Achievement& quest);  // as of now

class QuestPopup : public ScreenWindow {
public:
    explicit QuestPopup(const Achievement& quest, bool completed = false);
    TamlingsPlayer::Earned reward;

private:
    void showProgress();
    void onAdded() override;
    void onEnter() override;
    const Achievement quest_;
    const bool completed_;
};

}  // namespace tamlings
