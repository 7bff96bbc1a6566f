// The player's virtue, which comes back by itself: the amount, and the time until there is more. Players who
// have learned to heal with virtue find the button here while a Tamling of the team is hurt.
#pragma once
#include "core/ui/buttons/UIBitmapButton.h"
#include "tamlings/ui/world/WorldUI.h"

namespace tamlings {

class UIWorldVirtue : public WorldUI {
public:
    UIWorldVirtue();

private:
    void follow();
    void regenerate();
    void slide(bool open);
    void heal();
    Ref<core::Panel> timer_;  // slides out below the meter while virtue is missing
    Ref<core::UIBitmapButton> healNow_;
    bool running_ = false, open_ = false;
};

}  // namespace tamlings
