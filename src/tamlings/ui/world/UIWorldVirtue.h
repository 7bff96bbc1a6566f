// Virtue, which comes back by itself: how much there is, and when there will be more. Who has learned to heal
// with it finds the button here while somebody of the team is hurt.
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
    Ref<core::Panel> timer_;  // looks out below the meter while more virtue is on its way
    Ref<core::UIBitmapButton> healNow_;
    bool running_ = false, open_ = false;
};

}  // namespace tamlings
