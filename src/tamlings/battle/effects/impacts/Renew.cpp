/*
 * Each frame lifts the light by a fixed step and, while leaves are due, throws up two of them.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Leaves spring up round the target's feet, and green light rises through it.
struct EffectImpactRenew : Effect {
    static constexpr Kind Leaf =
        Kind("RenewSheet", 50, 48).oneOf("0-13").fadesIn(0.2).fadesOut(0.2, 39).falls();
    Spawns leaves{15, 1};
    Shape& light = bands(0x00CC00);

    void frame() override {
        light.y -= std::trunc(target.height / 20);
        if (leaves.due())
            for (int i = 0; i < 2; ++i) {
                // Half a turn keeps the sine from going below zero, so y stays between -20 and -10
                // while x reaches up to 100 either way.
                const double angle = real(0, M_PI);
                put(Leaf, coin() ? target.outerFront : target.outerBack, std::cos(angle) * real(0, 100),
                    std::sin(angle) * real(0, 10) - 20)
                    .fling(real(-2, 2), real(-11, -7), 0.4, whole(-10, 10));
            }
    }
};

static const Moves here{{"Renew", cast<EffectImpactRenew>}};

}  // namespace tamlings::battle
