/*
 * Each due stone gets a random size and starts above a spot on the target, whose y it carries in
 * phase. A hit strikes the blow and throws up three chips.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Hailstones drop onto the target, and splinter.
struct EffectImpactHailstorm : Effect {
    static constexpr Kind Stone =
        Kind("HailstormProjectileSheet", 65, 98).frames("0-1", 3).loops().foot().drops();
    static constexpr Kind Chip =
        Kind("HailstormExplosionSheet", 41, 40).oneOf("0-1").falls(0).fadesOut(0.02, 0);
    Blow blow{0x00CCFF};
    Spawns stones{15, 3};

    void frame() override {
        onHit([&](Particle& p) {
            blow.strike();
            for (int i = 0; i < 3; ++i)
                put(Chip, stage.front, p.at())
                    .scale(real(0.3, 1))
                    .fling(real(-10, 10), real(-15, -5), 0.8, std::trunc(real(-5, 5)));
        });
        if (stones.due()) {
            const Point to = target.spot();
            const double size = real(0.4, 1.1);
            // The art is 98 high and stands on its foot, so the offset puts the stone's top edge
            // at -stage.top.height(): at size 0.5 the foot is 49 lower.
            put(Stone, stage.front, to.x, 98 * size - stage.top.height()).scale(size).fling(0, 2).phase =
                to.y;
        }
    }
};

static const Moves here{{"Hailstorm", cast<EffectImpactHailstorm>}};

}  // namespace tamlings::battle
