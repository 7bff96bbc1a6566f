#include "tamlings/ui/screens/ProgressBar.h"
#include <algorithm>
#include <cmath>

namespace tamlings {

ProgressBar::ProgressBar(float width, float height, int scale)
    : border_(2 * float(scale)), length_(width - 2 * border_), height_(height - 2 * border_) {
    frame(scale == 2 ? "XP_BAR_BG_2X" : "XPBarBG", 0, 0, width, height);
    for (auto& half : halves_) half = put(make<Box>(0.f, 0.f, Color()), border_, border_);
    frame(scale == 2 ? "XP_BAR_FRAME_2X" : "XPBarFrame", 0, 0, width, height);
}
void ProgressBar::paint(Recorder& recorder) {
    const float middle = std::round(length_ * std::clamp(part, 0.f, 1.f));
    const float end = std::round(length_ * std::clamp(part + next, 0.f, 1.f));
    const BarColors fills[] = {fill, nextFill};
    for (int i = 0; i < 4; ++i) {
        const bool second = i / 2, lower = i % 2;
        Box& half = *halves_[i];
        half.x = border_ + (second ? middle : 0);
        half.w = second ? end - middle : middle;
        half.h = std::floor(height_ / 2);
        if (lower) {
            half.y = border_ + half.h;
            half.h = height_ - half.h;
        }
        half.fill = lower ? fills[second].dark : fills[second].light;
    }
    Panel::paint(recorder);
}

}  // namespace tamlings
