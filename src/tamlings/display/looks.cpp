#include "tamlings/display/looks.h"

namespace tamlings {

void setGrey(DisplayObject& o, bool yes) {
    if (yes == !o.filters.empty()) return;
    constexpr float r = 0.3086f, g = 0.6094f, b = 0.082f;  // how light the eye takes them to be
    o.filters.clear();
    if (yes) o.filters = {Filter::colors({{r, g, b, 0, 0, r, g, b, 0, 0, r, g, b, 0, 0, 0, 0, 0, 1, 0}})};
}

}  // namespace tamlings
