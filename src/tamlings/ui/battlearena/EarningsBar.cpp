/*
 * Draws a rounded progress bar with a text on it, where a locked part at the right end can be
 * covered. Owners just set the public fields; paint compares them with the values drawn last and
 * rebuilds the shape only when one has changed.
 */
#include "tamlings/ui/battlearena/EarningsBar.h"
#include <algorithm>
#include <cmath>

namespace tamlings {

EarningsBar::EarningsBar() : words(make<core::Text>("--/--", 20.f, White)), shape_(add(make<Shape>())) {
    put(words, 180, 10)->maxWidth = 110;
}
void EarningsBar::paint(Recorder& recorder) {
    if (filled != drawn_ || open != drawnOpen_) {
        drawn_ = filled;
        drawnOpen_ = open;
        const float width = std::round(length * std::clamp(filled, 0.f, 1.f));
        // The fill's right corners stay square until it comes within 8 of the end: a width of 350
        // gives a radius of 8 - 4 = 4.
        const float left = std::min(8.f, width), right = std::max(0.f, 8 - (length - width));
        const float end = 3 + std::floor(length * open);
        shape_->clear().fill(0xff2c3d4c).roundRect(0, 0, 360, 22, 11);
        shape_->fill(0xff546878).roundRect(3, 3, length, 16, 8);
        if (width > 0)
            shape_
                ->fill(
                    Gradient::linear({0, 3}, {0, 19}, {{0, 0xff8fdcff}, {0.5f, 0xff3fa9ea}, {1, 0xff2079c4}}))
                .roundRect(3, 3, width, 16, Corners{left, right, right, left});
        shape_->fill(0x4dffffff).rect(6, 5, 348, 2);
        if (open < 1) {
            constexpr Color panel = 0x66184e6b;  // shines through the locked part
            shape_->fill(panel).roundRect(end + 3, 0, 357 - end, 22, Corners{0, 11, 11, 0});
            shape_->fill(Ink).rect(end, -7, 3, 36);
        }
    }
    Panel::paint(recorder);
}

}  // namespace tamlings
