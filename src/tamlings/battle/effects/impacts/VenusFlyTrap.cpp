/*
 * Traps are spread to both sides of the target, facing it; each hit place in their frames hurts it
 * and shows a snap at the jaws.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Five traps grow round the target's feet, and each snaps at it three times.
struct EffectImpactVenusFlyTrap : Effect {
    static constexpr Kind Trap = Kind("VenusFlyTrapSheet", 197, 219)
                                     .frames("0-4,3-1,0-4,3-1,0-4,3-1,0-4,3-1,0", 2, 6)
                                     .hits("10,20,30")
                                     .foot()
                                     .holds()
                                     .moves([](Particle& p) {
                                         // Fades on odd ages only, from 71 on, and so takes twice
                                         // as long as a fade in each frame.
                                         if (p.age > 70 && p.age % 2) p.fade(0.2);
                                     });
    static constexpr Kind Snap = Kind("VenusFlyTrapExplosionSheet", 170, 170).frames("0-5", 2);
    Hurt hurt{{0xFF0000, 0x660000}, 0.3};
    Spawns traps{5, 4};

    void frame() override {
        if (traps.due()) {
            // Pushed 50 further out, so no trap stands in the middle: 20 becomes 70, -20 becomes
            // -70.
            const double x = real(-50, 51);
            put(Trap, coin() ? stage.front : stage.back, target.x + x + (x > 0 ? 50 : -50),
                target.y + real(-25, 26))
                .mirror(x <= 0);
        }
        onHit([&](Particle& p) {
            hurt.strike(0.8, 15);
            // scaleX is negative in a mirrored trap, so the snap lies towards the target from
            // either side.
            put(Snap, *p.parent(), p.x - 60 * p.scaleX, p.y - 130);
        });
    }
};

static const Moves here{{"VenusFlyTrap", cast<EffectImpactVenusFlyTrap>}};

}  // namespace tamlings::battle
