// A quest: how far the player has come, or that it is done. Its reward is seen in the balances once the popup
// stands.
#pragma once
#include "tamlings/data/Achievement.h"
#include "tamlings/ui/screens/ScreenWindow.h"

namespace tamlings {

class QuestPopup : public ScreenWindow {
public:
    explicit QuestPopup(const Achievement& quest, bool completed = false);

private:
    void showProgress();
    void onAdded() override;
    void onEnter() override;
    const Achievement quest_;
    const bool completed_;
    Ref<Object> reward_;
};

}  // namespace tamlings
