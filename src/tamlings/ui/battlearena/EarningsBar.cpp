#include "tamlings/ui/battlearena/EarningsBar.h"
#include <algorithm>
#include <cmath>

namespace tamlings {

EarningsBar::EarningsBar() : words(make<core::Text>("--/--", 20.f, White)), shape_(add(make<Shape>())) {
    put(words, 180, 10)->maxWidth = 200;
}
void EarningsBar::paint(Recorder& recorder) {
    if (filled != drawn_ || open != drawnOpen_) {
        drawn_ = filled;
        drawnOpen_ = open;
        const float width = std::round(length * std::clamp(filled, 0.f, 1.f));
        const float end = 3 + std::floor(length * open);
        shape_->clear().fill(Ink).roundRect(-2, -2, 364, 26, 13);
        shape_->fill(0xff2c3d4c).roundRect(0, 0, 360, 22, 11);
        shape_->fill(0xff546878).roundRect(3, 3, length, 16, 8);
        if (width > 0)
            shape_
                ->fill(
                    Gradient::linear({0, 3}, {0, 19}, {{0, 0xff8fdcff}, {0.5f, 0xff3fa9ea}, {1, 0xff2079c4}}))
                .roundRect(3, 3, width, 16, std::min(8.f, width / 2));
        shape_->fill(0x4dffffff).rect(8, 5, 344, 2);
        if (open < 1) {
            shape_->fill(0x99263849).roundRect(end, 3, 3 + length - end, 16, Corners{0, 8, 8, 0});
            shape_->fill(Ink).rect(end, -6, 3, 34);
        }
    }
    Panel::paint(recorder);
}

}  // namespace tamlings
