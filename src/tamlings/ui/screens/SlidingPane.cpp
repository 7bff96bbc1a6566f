/*
 * Slides by moving the scroll offset between 0, in view, and one full width, out of view.
 */
#include "tamlings/ui/screens/SlidingPane.h"

namespace tamlings {

// A pane 300 wide waits at -300, which shifts its content to the right, or at 300 if it comes from
// the left.
SlidingPane::SlidingPane(float width, float height, bool fromLeft) : away_(fromLeft ? width : -width) {
    scroll = {away_, 0, width, height};
    visible = pointerChildren = false;
}
void SlidingPane::open() {
    visible = true;
    slide(0, [this] {
        clipped = false;  // so that glows and corners can stick out
        pointerChildren = true;
        signalOpened.emit();
    });
}
void SlidingPane::close() {
    slide(away_, [this] {
        visible = false;
        signalClosed.emit();
    });
}
void SlidingPane::slide(float to, Fn<void()> done) {
    // Clipped again before it moves, or the content would show outside the bounds on its way.
    clipped = true;
    pointerChildren = false;
    tween(this, 0.2, {.scrollX = to})->then(this, std::move(done));
}

}  // namespace tamlings
