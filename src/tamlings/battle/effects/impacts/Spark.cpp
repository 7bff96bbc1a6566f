/*
 * Spawns twenty pairs of sparks on opaque points of the target, at random sizes and angles. The
 * tint is renewed as a pair appears, without waiting for a hit.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Forty sparks crackle on the target, two by two.
struct EffectImpactSpark : Effect {
    static constexpr Kind Spark = Kind("SparkSheet", 34, 33).frames("0-2", 2);
    Tint tint{0xFFFFFF, 0.1};
    Spawns pairs{20, 3};

    void frame() override {
        if (pairs.due()) {
            tint.alpha = 0.4;
            for (int i = 0; i < 2; ++i)
                put(Spark, target.front, target.opaque()).scale(real(0.8, 1.8)).rotation = whole(0, 359);
        }
    }
};

static const Moves here{{"Spark", cast<EffectImpactSpark>}};

}  // namespace tamlings::battle
