/*
 * Draws a bar in two parts, the present one and the one to come, between a ground and a frame.
 * Callers just set the fields; paint() turns them into whole pixels. The fills are drawn again
 * only if the result differs from what was drawn last.
 */
#include "tamlings/ui/screens/ProgressBar.h"
#include <algorithm>
#include <cmath>

namespace tamlings {

ProgressBar::ProgressBar(float width, float height, int scale, float border)
    : scale_(float(scale)),
      border_(border * scale_),
      length_(width - 2 * border_),
      height_(height - 2 * border_),
      fills_(make<Shape>()) {
    frame(scale == 2 ? "XP_BAR_BG_2X" : "XPBarBG", 0, 0, width, height);
    put(fills_, border_, border_);
    frame(scale == 2 ? "XP_BAR_FRAME_2X" : "XPBarFrame", 0, 0, width, height);
}
void ProgressBar::draw(const BarColors& colors, float from, float to) {
    if (from == to) return;
    // Puts the edge between the colours on a whole pixel: a height of 9 gives 4/9, so it lies at
    // 4.
    const float half = std::floor(height_ / 2) / height_;
    if (colors.blend)
        fills_->fill(Gradient::linear({from, 0}, {to, 0}, {{0, colors.light}, {1, colors.dark}}));
    else
        fills_->fill(Gradient::linear(
            {0, 0}, {0, height_},
            {{0, colors.light}, {half, colors.light}, {half, colors.dark}, {1, colors.dark}}));
    fills_->rect(from, 0, to - from, height_);
}
void ProgressBar::paint(Recorder& recorder) {
    // With a length of 74, part 0.5 and next 0.25, the fills meet at 37 and end at 56; a sum over
    // 1 ends at the full length.
    const Drawn now{.middle = std::round(length_ * std::clamp(part, 0.f, 1.f)),
                    .end = std::round(length_ * std::clamp(part + next, 0.f, 1.f)),
                    .fill = fill,
                    .nextFill = nextFill};
    if (now != drawn_) {
        drawn_ = now;
        fills_->clear();
        draw(fill, 0, now.middle);
        draw(nextFill, now.middle, now.end);
        if (fill.blend) fills_->fill(Color(0x33ffffff)).rect(0, scale_, length_, scale_);  // gleams
    }
    Panel::paint(recorder);
}

}  // namespace tamlings
