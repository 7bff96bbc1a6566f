/*
 * Throws wisps up one after another, and lets each hit and scatter three leaves at the top of its
 * leap. The wisp's moves find that moment, and frame() adds tint and leaves there.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Twenty wisps leap up from the target's feet, and burst into leaves.
struct EffectImpactWisp : Effect {
    static constexpr Kind Wisp = Kind("WispSheet", 178, 113).oneOf("0-2").moves([](Particle& p) {
        const bool rises = p.vy < 0;
        p.fall();
        // True in the one frame in which the speed turns from up to down, so a wisp bursts once.
        // It then falls on, and fades below the ground line.
        p.hit = rises && p.vy >= 0;
        if (p.y > 0) p.fade(0.1);
    });
    static constexpr Kind Leaf = Kind("WispLeafSheet", 18, 26).lives(21).moves([](Particle& p) {
        p.fall();
        // After its 21 frames a leaf has about a tenth of its sideways speed left.
        p.vx *= 0.9f;
    });
    Tint tint{0xFFFFFF, 0.1};
    Spawns wisps{20, 3};

    void frame() override {
        if (wisps.due())
            put(Wisp, target.outerFront, real(-70, 70))
                .scale(real(0.3, 0.6))
                .fling(0, real(-15, -5), 0.9, whole(0, 9) * sign());
        onHit([&](Particle& p) {
            tint.alpha = 0.6;
            for (int i = 0; i < 3; ++i)
                put(Leaf, target.outerFront, p.at()).scale(real(0.6, 1)).fling(real(-5, 5), 0, 0.4).rotation =
                    whole(0, 359);
        });
    }
};

static const Moves here{{"Wisp", cast<EffectImpactWisp>}};

}  // namespace tamlings::battle
