/*
 * Drops one leaf and throws up another at each turn of pairs, and lets those that reach the target
 * colour and shake it. Both kinds end in sting(), which marks the hit that frame() looks for.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Leaves fall on the target from above, and spring up round it.
struct EffectImpactWhippingLeaves : Effect {
    static void sting(Particle& p, bool there) {
        p.rotation += p.spin;
        // Set anew in each frame, so a leaf goes on hitting while it fades; frame() ignores that
        // for as long as the tint shows.
        p.hit = there;
        if (there) p.fade(0.2);
    }
    static constexpr Kind Falling =
        Kind("WhippingLeavesSheet", 83, 25).oneOf("0-11").fadesIn(0.2).moves([](Particle& p) {
            // Starting 100 above the target's height, a leaf over a target 200 high goes from -300
            // and stings after 26 frames, at -92.
            p.y += 8;
            p.sway(3);
            sting(p, p.y > -100);
        });
    static constexpr Kind Rising =
        Kind("WhippingLeavesSheet", 83, 25).oneOf("0-11").fadesIn(0.2).moves([](Particle& p) {
            p.x += p.vx;
            p.y += p.vy;
            // Thrown up at -12, it is back at the ground after about 31 frames.
            p.vy += 0.8f;
            sting(p, p.y > 0 && p.vy > 0);
        });
    Tint tint{0x0000FF, 0.1};
    Shake shaken{target};
    Spawns pairs{23, 2};

    void frame() override {
        sweep([&](Particle& p) {
            if (!p.hit || tint.alpha > 0) return;
            tint.color(coin() ? 0x0000FF : 0x6666FF);
            tint.alpha = 0.6;
            shaken.start(10);
        });
        if (!pairs.due()) return;
        for (const Kind* kind : {&Falling, &Rising})
            put(*kind, coin() ? target.front : target.back, real(-100, 100),
                kind == &Falling ? -target.height - 100 : 0)
                .fling(real(-5, 5), real(-15, -10), 0, whole(3, 9) * sign())
                .rotation = whole(0, 359);
    }
};

static const Moves here{{"WhippingLeaves", cast<EffectImpactWhippingLeaves>}};

}  // namespace tamlings::battle
