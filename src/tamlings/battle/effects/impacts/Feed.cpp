/*
 * Puts one mouth over the target and lets the steps of its animation drive the tint, the shaking
 * and the chewing.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A huge mouth bites the target, and chews ten times.
struct EffectImpactFeed : Effect {
    static constexpr Kind Mouth = Kind("FeedSheet", 401, 275).frames("0-3,4*11,5-8", 3).hits("3,5-14").foot();
    Tint tint{{0xFF0000, 0x660000}, 0.2};
    Shake shaken{target, {-3, 1}, {-3, 2}};

    void begin() override { put(Mouth, target.outerFront, 0, 20); }
    void frame() override {
        sweep([&](Particle& p) {
            // frame counts steps in the list, not pictures: picture 4 fills steps 4 to 14. The
            // last chew, at step 14, leaves the mouth 0.95 by 1.05, and this restores it.
            if (p.frame == 16) p.scale(1);
            if (!p.hit) return;
            tint.alpha = 0.8;
            shaken.startNow(15);
            // Step 3 shakes but does not squash.
            if (p.frame < 5) return;
            const bool wide = p.frame % 2;
            p.scaleX = wide ? 1.05 : 0.95;
            p.scaleY = wide ? 0.95 : 1.05;
        });
    }
};

static const Moves here{{"Feed", cast<EffectImpactFeed>}};

}  // namespace tamlings::battle
