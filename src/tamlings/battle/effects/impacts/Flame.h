// Flames that flicker up and go out in smoke, for several moves.
#pragma once
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// For a kind's moves(): so many updates it burns.
inline void flicker(Particle& p, int updates) {
    if (p.age == 1) {
        p.filters = {Filter::glow(0xFFFF6600, 10), Filter::shadow(20, 270, 0x80000000, 15), Filter::blur(4)};
        p.filters[0].blurY = 15;
        p.filters[1].blurY = 20;
        p.alpha = 0;
    }
    p.y -= 0.5;
    if (p.age <= updates && p.alpha < 0.8f) {
        p.alpha = exact(p.alpha + 0.1);
        return;
    }
    p.filters[2].blurX = p.filters[2].blurY += 2;
    p.filters[1].blurY += 4;
    p.alpha = exact(p.alpha - 0.1);
    p.dead = p.alpha <= 0;
}

}  // namespace tamlings::battle
