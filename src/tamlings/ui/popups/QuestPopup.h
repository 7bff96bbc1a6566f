// A quest in progress, or one just completed. The balances show its reward once the popup is open.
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
