// The prophecy at the entrance to the final zone: text that rises out of the dark, between distant lights.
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
    void addLights(int count);
    const Ref<Box> dark_;
    const Ref<core::Panel> lights_, view_;
};

}  // namespace tamlings
