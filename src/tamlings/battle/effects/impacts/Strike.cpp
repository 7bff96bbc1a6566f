/*
 * Knocks the target to the edge, tilted and squashed, then brings it back. play holds the sequence
 * and sets off the stars, whose fling scripts run beside it, while frame fades the tint and steps
 * the shake. Used on oneself, Jolt plays instead.
 */
#include "tamlings/battle/effects/impacts/Jolt.h"

namespace tamlings::battle {

// The caster springs at the target and knocks it to the edge of the stage.
struct EffectImpactStrike : Effect {
    static constexpr Kind Star = Kind("StrikeStarSheet", 58, 58);
    Tint tint{0xFF0000};
    Shake screen{{-5, 5}, {0, 5}};

    Script play() override {
        co_await lunge();
        screen.start(15);
        tint.alpha = 0.8;
        for (int i = 0; i < 5; ++i)
            fling(put(Star, stage.front, target.x + real(-50, 50), target.middle().y));
        target.container.rotation += 20 * way;
        // x = 0 is the middle of the stage, so half the width is an edge.
        co_await tween(target, 0.15, {.x = std::trunc(stage.width / 2) * way, .scaleX = 0.5});
        co_await seconds(0.5);
        target.container.rotation = 0;
        co_await tween(target, 0.25, {.x = target.homeX, .scaleX = target.restX});
    }
    Script fling(Particle& star) {
        co_await tween(star, 1,
                       {.x = star.x + whole(-100, 99),
                        .y = star.y - whole(50, 199),
                        .scale = 3,
                        .rotation = 1.f * whole(-50, 49),
                        .alpha = 0});
        // The star's kind has no motion or fade of its own, so this script must end it.
        star.dead = true;
    }
    void frame() override {
        tint.fade(0.1);
        sweep();
        screen.step();
    }
};

static const Moves moves{
    {"Strike", cast<EffectImpactStrike>, {.onSelf = cast<Jolt>}},
};

}  // namespace tamlings::battle
