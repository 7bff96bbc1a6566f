/*
 * Whenever a sting falls due, it is put on a random point of the target, and the tint and flash
 * are lit at once, without waiting for a hit.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Stings swell all over the target.
struct EffectImpactNaturesSting : Effect {
    static constexpr Kind Sting = Kind("NaturesStingSheet", 199, 199).grows(0.1).fadesOut(0.04, 0);
    Tint tint{0xFF0000, 0.025}, flash{stage.front, 0xFFFFFF, 0.5};
    Spawns stings{6, 11};

    void frame() override {
        if (stings.due()) {
            // Starts at a tenth of its size, as the kind grows from there.
            put(Sting, target.outerFront, target.opaque()).scale(0.1);
            tint.alpha = 1;
            flash.alpha = 0.8;
        }
    }
};

static const Moves here{{"NaturesSting", cast<EffectImpactNaturesSting>}};

}  // namespace tamlings::battle
