// The story that whoever comes to the last zone is told: words that rise out of the dark, with far lights on
// both sides.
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
