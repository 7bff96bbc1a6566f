/*
 * Bushes fall from above the stage to random spots near the target. The bush's own move handles
 * the fall, the bounces and the burst, and reports the hit that makes frame() strike the blow and
 * show the explosion.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Five bushes drop from the sky round the target, bounce and burst.
struct EffectImpactBushwhack : Effect {
    static constexpr Kind Bush =
        Kind("BushwhackSheet", 519, 369).frames("0-2", 0).foot().fadesIn(0.2).moves([](Particle& p) {
            if (!p.done) {
                // Falling is worked out only at even ages, so a bush drops at half the pace.
                if (p.age % 2 || !p.land()) return;
                p.vy = -0.2f * (p.vy - p.gravity);
                // Landing with vy 27 and gravity 2 rebounds at -5, so it bounces again; landing
                // with 7 gives -1, and it lies still.
                p.done = p.vy > -2;
                return;
            }
            const int lain = int(++p.phase);
            if (lain == 1 || lain == 3) ++p.frame;
            // True for a single frame, so each bush strikes once.
            p.hit = lain == 3;
            if (lain > 5) p.fade(0.2);
        });
    static constexpr Kind Explosion = Kind("BushwhackExplosionSheet", 185, 185).frames("0-4", 3);
    Blow blow{0x000000, 0.1, 0xFF0000, 0.5};
    Spawns bushes{5, 3};

    void frame() override {
        onHit([&](Particle& p) {
            blow.strike();
            put(Explosion, stage.front, p.at());
        });
        if (bushes.due()) {
            const double lands = std::trunc(target.y + real(-20, 21));
            put(Bush, lands > target.y ? stage.front : stage.back, target.x + real(-150, 151),
                -stage.top.height())
                .scale(real(0.4, 0.9))
                .fling(0, 25, 2)
                .goal.y = lands;
        }
    }
};

static const Moves here{{"Bushwhack", cast<EffectImpactBushwhack>}};

}  // namespace tamlings::battle
