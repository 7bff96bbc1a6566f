// Flames that several moves share.
#pragma once
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Flames that flicker for so many updates, ever more blurred, and go out in smoke.
template <int updates>
void flicker(Particle& p) {
    if (p.age % 2) --p.y;
    if (p.age <= updates && p.alpha < 0.8f) {
        p.alpha = exact(p.alpha + 0.1);
        return;
    }
    ++p.filterStep;
    p.fade(0.1);
}
template <int updates, uint32_t glow = 0xFFFF6600>
constexpr Kind flickering(const char* sheet, int width, int height) {
    return Kind(sheet, width, height)
        .frames("0-1", 2)
        .loops()
        .foot()
        .unseen()
        .moves(flicker<updates>)
        .through([](int step) {
            Filter light = Filter::glow(glow, 10), smoke = Filter::shadow(20, 270, 0x80000000, 15);
            light.blurY = 15;
            smoke.blurY = 20 + 4.f * step;
            return std::vector{light, smoke, Filter::blur(4 + 2.f * step)};
        });
}

// Small red flames that shoot up, keep changing size, and go out. They strike while they are brightest.
inline void blaze(Particle& p) {
    if (p.age > 10) {
        p.alpha = exact(p.alpha - 0.1);
        p.dead = p.alpha <= 0;
    } else if (p.alpha < 1)
        p.alpha = exact(p.alpha + 0.2);
    else
        p.hit = true;
    if (p.age % 2) return;
    p.scaleX = std::copysign(float(dice().real(0.6, 1.2)), p.scaleX);
    p.scaleY = float(dice().real(0.5, 1.1));
}
// sunk: how far below its point it burns
constexpr Kind blazing(const char* sheet, int sunk = 4, int width = 78, int height = 99) {
    return Kind(sheet, width, height)
        .frames("0-1", 2)
        .loops()
        .foot(0, sunk)
        .unseen()
        .moves(blaze)
        .through([] {
            return std::vector{Filter::glow(0xB2FF0000, 15), Filter::innerGlow(0xB2FF0000, 20)};
        });
}

}  // namespace tamlings::battle
