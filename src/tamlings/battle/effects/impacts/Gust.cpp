/*
 * Gusts start left of the target and blow right, and frame moves the target by 0.3 whenever there
 * are particles. Afterwards play walks it home.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Gusts of wind blow across the target, and it drifts with them.
struct EffectImpactGust : Effect {
    static constexpr Kind Wind =
        Kind("GustSheet", 284, 117).oneOf("0-3").fadesIn(0.1).fadesOut(0.2, 39).falls();
    Spawns gusts{10, 5};

    Script play() override {
        // Both tests are needed, as particles is also empty before the first gust.
        co_await until([this] { return !gusts.left && particles.empty(); });
        while (target.x > target.homeX) {
            co_await frames(1);
            // From 4 past homeX a step of 6 would overshoot by 2; max stops it at home.
            target.x = std::max(target.x - 6, target.homeX);
        }
    }
    void frame() override {
        if (gusts.due())
            put(Wind, coin() ? target.outerBack : target.outerFront, -250, -20 - real(0, target.height))
                .scale(real(0.4, 0.8))
                .mirror(coin())
                .fling(real(8, 14), 0, 0);
        if (!particles.empty()) target.x += 0.3f;
    }
};

static const Moves here{{"Gust", cast<EffectImpactGust>}};

}  // namespace tamlings::battle
