// A part of a screen that slides into view within its own bounds, and out again. It starts out of view.
#pragma once
#include "core/display/Panel.h"
#include "tamlings/tamlings.h"

namespace tamlings {

class SlidingPane : public core::Panel {
public:
    SlidingPane(float width, float height, bool fromLeft = false);
    void open();  // both start from its present position; it takes clicks when it has arrived
    void close();
    Signal<> signalOpened, signalClosed;

private:
    void slide(float to, Fn<void()> done);
    const float away_;
};

}  // namespace tamlings
