/*
 * One script does it all: the stinger's flight is awaited to its end, then the blow and four
 * copies of the lightning start together.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A stinger shoots down at the target, and lightning crosses where it strikes.
struct EffectImpactPummelshock : Effect {
    static constexpr Kind Stinger =
        Kind("PummelshockProjectileSheet", 229, 127).frames("0-3", 3).loops().rightEnd().flies(35);
    static constexpr Kind Lightning = Kind("PummelshockLightningSheet", 333, 287).frames("0-4", 3);
    Blow blow{0xFFFF00, 0.05, 0xFFFFFF, 0.5};

    Script play() override {
        co_await gone(swoop(Stinger).mirror(way < 0));
        blow.strike({.colour = 0.8, .light = 0.8, .target = 30});
        // Turns of 0, 90, 180 and 270 degrees about one point, half the target's height up, make
        // the copies cross.
        for (int i = 0; i < 4; ++i)
            put(Lightning, target.outerFront, 0, -target.height / 2).rotation = 90 * i;
    }
};

static const Moves here{{"Pummelshock", cast<EffectImpactPummelshock>}};

}  // namespace tamlings::battle
