/*
 * Sparks come two at a time, one before the target and one behind it. Each spark grows and shrinks
 * through its pictures, and its hit at the middle one brightens the tint.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Small sparks crackle round the target's feet in pairs.
struct EffectImpactCharge : Effect {
    static constexpr Kind Spark = Kind("ChargeSheet", 50, 104).frames("0-2,1-0", 2).hits(2).foot();
    static constexpr Kind Sparks[] = {Spark, Kind(Spark).frames("3-5,4-3", 2),
                                      Kind(Spark).frames("6-8,7-6", 2)};
    Tint tint{0xFFFF00, 0.1};
    Spawns pairs{10, 3};

    void frame() override {
        if (pairs.due())
            for (const int side : {1, -1})
                put(Sparks[whole(0, 2)], target.around(side), real(-60, 60), side * real(5, 9))
                    .scale(real(0.6, 1.3))
                    .mirror(coin())
                    .rotation = whole(-10, 10);
        // The value is set, not added, so two sparks hitting together don't double it.
        onHit([&] { tint.alpha = 0.5; });
    }
};

static const Moves here{{"Charge", cast<EffectImpactCharge>}};

}  // namespace tamlings::battle
