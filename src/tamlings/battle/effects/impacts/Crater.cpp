/*
 * play() drops the ball one frame after the start, and frame() answers its landing with a strike
 * and a cloud of dust behind the target.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A huge ball drops out of the sky onto the target.
struct EffectImpactCrater : Effect {
    static constexpr Kind Ball =
        Kind("CraterBallSheet", 197, 321).frames("0-2", 2).loops().foot().fadesIn(0.1).drops();
    static constexpr Kind Dust = Kind("CraterCloudSheet", 527, 282).frames("0-2", 4);
    Blow blow{0xFF0000, 0.03};

    Script play() override {
        co_await frames(1);
        // Start and goal are both shifted by 30, so with target.y at 0 the ball falls exactly one
        // stage height.
        put(Ball, stage.front, target.x, 30 - stage.height).fling(0, 5, 1.2).goal.y = target.y + 30;
    }
    void frame() override {
        onHit([&] {
            blow.strike({.colour = 0.8});
            put(Dust, target.back).scale(0.75);
        });
    }
};

static const Moves here{{"Crater", cast<EffectImpactCrater>}};

}  // namespace tamlings::battle
