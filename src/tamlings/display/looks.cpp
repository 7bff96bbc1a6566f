#include "tamlings/display/looks.h"

namespace tamlings {

void setGrey(DisplayObject& object, bool yes) {
    if (yes == !object.filters.empty()) return;
    constexpr float r = 0.3086f, g = 0.6094f, b = 0.082f;  // how light the eye takes them to be
    object.filters.clear();
    if (yes)
        object.filters = {Filter::colors({{r, g, b, 0, 0, r, g, b, 0, 0, r, g, b, 0, 0, 0, 0, 0, 1, 0}})};
}

}  // namespace tamlings
