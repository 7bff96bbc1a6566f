/*
 * Drops a barb onto the target in one coroutine, swaps it for a landing picture, and lets the
 * target spring back when quiet() holds.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A barb drops onto the target and squashes it; at the end it springs back.
struct EffectImpactBarbedbash : Effect {
    static constexpr Kind Barb = Kind("Barbedbash1Sheet", 119, 214).frames("0-2", 2).loops().foot();
    static constexpr Kind Landing = Kind("Barbedbash2Sheet", 184, 175).frames("0-2", 4).foot();
    Tint tint{{0x990000, 0x443E66}, 0.04}, flash{stage.front, 0xFFFFFF, 0.03};
    Shake screen{{-10, 10}, {0, 10}};

    Script play() override {
        Particle& barb = put(Barb, target.outerFront, 0, -300);
        barb.alpha = 0;
        tween(barb, 0.25, {.alpha = 1}, {.ease = Ease::Linear});
        // The delay equals the barb's fall of 0.3 seconds, so the squash starts at the landing.
        // The flash at 0.27 comes just ahead of it. Both are set up before the awaited fall, or
        // they would start late.
        tween(target, 0.05, {.scaleY = 0.3}, {.ease = Ease::Linear, .delay = 0.3});
        after(0.27, [this] { flash.alpha = 0.8; });
        co_await tween(barb, 0.3, {.y = 0}, {.ease = Ease::StrongIn});
        remove(barb);
        put(Landing, target.outerFront);
        tint.alpha = 1;
        screen.start(40);
        co_await until([this] { return quiet(); });
        co_await springBack(1, 0.25);
    }
};

static const Moves here{{"Barbedbash", cast<EffectImpactBarbedbash>}};

}  // namespace tamlings::battle
