#include "tamlings/battle/effects/impacts/Leaf.h"

namespace tamlings::battle {

// Four bolts shoot down at the target's feet, and leaves fly up.
struct EffectImpactShockingkick : Effect {
    static constexpr Kind Bolt =
        Kind("ShockingkickBoltSheet", 415, 100).frames("0-3", 3).loops().rightEnd().fadesIn(0.1).flies(45);
    static constexpr Kind Leaf = Kind("ShockingkickLeafSheet", 82, 31).oneOf("0-6").moves(flutter);
    Blow blow{0xFFFF00};
    Spawns bolts{4, 16};

    void frame() override {
        onHit([&](Particle& p) {
            blow.strike();
            for (int i = 0; i < 5; ++i)
                put(Leaf, stage.front, p.at())
                    .fling(real(-5, 6), real(-15, -10), 0.8, real(5, 10) * sign())
                    .phase = real(0, 3);
        });
        if (bolts.due())
            put(Bolt, stage.front, caster.x - 100 * way, target.y - 150 + real(-50, 51)).aim(target.feet());
    }
};

static const Moves here{{"Shockingkick", cast<EffectImpactShockingkick>}};

}  // namespace tamlings::battle
