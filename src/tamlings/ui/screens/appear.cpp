#include "tamlings/ui/screens/appear.h"

namespace tamlings {

// A part that is moving is left alone: a second motion would start from the wrong place.

void popIn(DisplayObject& part, double delay) {
    if (tweening(&part)) return;
    const Rect size = part.localBounds();
    const float small = 0.9f, rest = (1 - small) / 2;
    tweenFrom(&part, 0.12,
              {.x = part.x + size.w * rest, .y = part.y + size.h * rest, .scale = small, .alpha = 0},
              {.delay = float(delay)});
}

}  // namespace tamlings
