/*
 * Three things run side by side on one clock: a snap() for each pincer, and play(), which squeezes
 * the target and bursts the gears. They don't signal each other; they meet at 0.65 seconds, so a
 * change to the times in snap() must be repeated in play().
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Two pincers snap shut on the target, and gears burst out of it.
struct EffectImpactClamp : Effect {
    static constexpr Kind Lower = Kind("ClampSheet01", 248, 102).corner(-222, -49);
    static constexpr Kind Upper = Kind("ClampSheet02", 264, 100).corner(-228, -64);
    static constexpr Kind Gear = Kind("ClampSheet03", 69, 69).falls().fadesOut(0.03, 10);
    Tint tint{0xFFFFFF, 0.03}, flash{stage.front, 0xFFFFFF, 0.03};
    Shake screen{{-5, 5}, {0, 5}};

    // The claw opens until 0.4 and is shut at 0.4 + 0.25 = 0.65. The awaited fade ends last, at
    // 1.05, so no tween still moves the claw when it is removed.
    Script snap(Particle& claw, float open) {
        claw.rotation = -90;
        claw.alpha = 0;
        tween(claw, 0.3, {.alpha = 1});
        tween(claw, 0.4, {.rotation = open}, {.ease = Ease::SineOut});
        tween(claw, 0.25, {.rotation = -90}, {.ease = Ease::StrongIn, .delay = 0.4});
        co_await tween(claw, 0.4, {.alpha = 0}, {.ease = Ease::Linear, .delay = 0.65});
        remove(claw);
    }
    Script play() override {
        // Neither snap is awaited, so both pincers move together. From -90 they open 80 degrees
        // each, one to -170 and the other to -10.
        snap(put(Lower, target.outerFront, 33, -248), -170);
        snap(put(Upper, target.outerFront, -21, -251), -10);
        tween(target, 0.1, {.scaleX = 0.2, .scaleY = 1}, {.ease = Ease::SineOut, .delay = 0.65});
        unwaited(tween(target, 1, {.scaleX = target.restX, .scaleY = target.restY},
                       {.ease = Ease::ElasticOut, .delay = 1}));
        co_await seconds(0.65);
        tint.alpha = flash.alpha = 0.8;
        screen.start(50);
        for (int i = 0; i < 12; ++i)
            put(Gear, target.outerFront, real(-20, 20), real(-60, -20))
                .scale(real(0.6, 1))
                .fling(real(-6, 6), real(-22, -8), 0.8, real(-30, 30));
    }
};

static const Moves here{{"Clamp", cast<EffectImpactClamp>}};

}  // namespace tamlings::battle
