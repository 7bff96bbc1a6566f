/*
 * Alternates two kinds of leaf from one counter: launch() either shoots from the caster, who
 * recoils, or lets a leaf sink from above. Hits of either sort meet in the same handler, which
 * tints, shakes and puts a burst where the particle is.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Leaves drift down onto the target, and between them the caster shoots others.
struct EffectImpactDualdragon : Effect {
    static constexpr Kind Shot = Kind("DualdragonLeaf1Sheet", 97, 51).flies(50);
    static constexpr Kind Leaf =
        Kind("DualdragonLeaf2Sheet", 78, 78).frames("0-5", 3).loops().hits().sinks(0.1);
    static constexpr Kind Burst = Kind("DualdragonExplosionSheet", 170, 170).frames("0-5", 3);
    Tint tint{0x00FF00, 0.2};
    Shake recoil{caster, {-10, 9}, {0, 0}}, shaken{target};
    Spawns leaves{12, 3};

    void launch(bool shot) {
        const Point to = target.spot();
        if (shot) {
            shoot(Shot, to);
            recoil.startNow(15);
            return;
        }
        // Starts above the target with a little sideways scatter, and stops at the spot picked
        // above. The random sign of wave lets leaves differ in their sway.
        put(Leaf, stage.front, target.x + real(-25, 26), 80 - stage.top.height())
            .stopAt(to)
            .fling(0, whole(6, 8), 0)
            .wave = 10 * sign();
    }
    void frame() override {
        onHit([&](Particle& p) {
            tint.alpha = 0.8;
            shaken.startNow(15);
            put(Burst, stage.front, p.at());
        });
        // An even count left means a shot, so the twelve launches split into six shots and six
        // leaves.
        if (leaves.due()) launch(leaves.left % 2 == 0);
    }
};

static const Moves here{{"Dualdragon", cast<EffectImpactDualdragon>}};

}  // namespace tamlings::battle
