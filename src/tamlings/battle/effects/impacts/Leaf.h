// Flying leaves and branches that several moves share.
#pragma once
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

inline void fallAway(Particle& p) {  // for a kind's moves(); fades once it is below the ground
    p.fall();
    if (p.y > 50) p.fade(0.2);
}
inline Particle& toss(Particle& leaf) {  // throws up a leaf of a kind that falls(); it sways on its way down
    leaf.rotation = dice().whole(0, 359);
    leaf.fling(0, dice().real(-13, -8), 0.6, dice().whole(3, 9) * Effect::sign());
    leaf.phase = dice().real(0, 1);
    leaf.wave = dice().real(2, 6);
    return leaf;
}
inline void flutter(Particle& p) {  // for a kind's moves(); sways once it sinks
    if (p.vy >= 0) {
        p.vx = 0;
        p.gravity = 0.5;
        p.wave = 5;
    }
    fallAway(p);
}

}  // namespace tamlings::battle
