// The prophecy at the entrance to the final zone: text that rises out of the dark.
#pragma once
#include "core/display/Panel.h"
#include "tamlings/tamlings.h"

namespace tamlings {

class UIWorldProphecy : public core::Panel {
public:
    UIWorldProphecy();
    Signal<> signalComplete;

private:
    void layOut();
    const Ref<Box> dark_;
    const Ref<core::Panel> view_;
};

}  // namespace tamlings
