// Leaves and branches that fly up and fall away, for several moves. For a kind's moves().
#pragma once
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

inline void fallAway(Particle& p) {  // below its layer's line it fades
    p.fall();
    if (p.y > 50) p.fade(0.2);
}
inline void flutter(Particle& p) {  // a leaf: once it sinks, it sways
    if (p.vy >= 0) {
        p.vx = 0;
        p.gravity = 0.5;
        p.wave = 5;
    }
    fallAway(p);
}

}  // namespace tamlings::battle
