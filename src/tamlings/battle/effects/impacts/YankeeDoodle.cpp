/*
 * Turns a star in place, then throws five small ones out under a burst, and ends with a flash and
 * a shake. All of it is one script, in which each stage waits for the one before to be gone.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A large star turns once over the target and bursts into five small ones.
struct EffectImpactYankeeDoodle : Effect {
    static constexpr Kind Large = Kind("YankeeDoodleLargeStarSheet", 143, 138).falls().lives(36);
    static constexpr Kind Burst = Kind("YankeeDoodleFlashSheet", 555, 558).frames("0-2", 3);
    static constexpr Kind Small = Kind("YankeeDoodleSmallStarSheet", 39, 38).falls(0);
    Tint flash{stage.front, 0xFFFFFF, 0.1};
    Shake shaken{target};

    Script play() override {
        const float middle = -target.height / 2;
        co_await frames(1);
        // No speed and no pull, just spin: 36 frames of 10 degrees make one full turn.
        co_await gone(put(Large, target.front, 0, middle).fling(0, 0, 0, 10));
        co_await frames(1);
        for (int i = 0; i < 5; ++i)
            put(Small, stage.front, target.x, target.y + middle)
                .fling(real(-10, 10), real(-26, -16), 2, whole(-10, 10));
        co_await gone(put(Burst, target.front, 0, middle));
        co_await frames(1);
        flash.alpha = 0.8;
        shaken.start(25);
        // One frame longer than the shake.
        co_await frames(26);
    }
};

static const Moves here{{"YankeeDoodle", cast<EffectImpactYankeeDoodle>}};

}  // namespace tamlings::battle
