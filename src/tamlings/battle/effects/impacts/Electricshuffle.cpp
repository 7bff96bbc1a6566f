/*
 * Puts a left and a right foot together at each step, and moves the pair along with the counter.
 * Only the left foot has a hit, so each pair strikes and sparks once.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Five pairs of electric feet stamp their way across the target.
struct EffectImpactElectricshuffle : Effect {
    static constexpr Kind Left = Kind("ElectricshuffleLeftSheet", 247, 104).frames("0-3", 5).hits(1).foot();
    static constexpr Kind Right = Kind("ElectricshuffleRightSheet", 242, 116).frames("0-3", 5).foot();
    static constexpr Kind Spark =
        Kind("ElectricshuffleSparkSheet", 167, 144).frames("0-4", 2, 3).corner(-83, 0);
    Blow blow{0x6699CC, 0.03};
    Spawns steps{5, 11};

    void frame() override {
        onHit([&](Particle& p) {
            blow.strike({.colour = 0.8});
            put(Spark, stage.front, p.x + 60, p.y - 40);
        });
        if (steps.due()) {
            // Each lower count moves the pair 100 to the right: 4 gives target.x - 200, 2 the
            // target itself, and 0 target.x + 200.
            const double x = target.x + 200 - 100 * steps.left;
            put(Left, stage.front, x - real(40, 61), target.y);
            put(Right, stage.front, x + real(40, 61), target.y);
        }
    }
};

static const Moves here{{"Electricshuffle", cast<EffectImpactElectricshuffle>}};

}  // namespace tamlings::battle
