/*
 * Puts three clouds on the front layer, one each time clouds is due; left then reads 2, 1, 0 and
 * picks the place, so there must be a place for each cloud.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Three clouds break over the target's feet.
struct EffectImpactAerialStrike : Effect {
    static constexpr Kind Cloud = Kind("AerialStrikeCloudSheet", 183, 100).frames("0-2,2-0", 3);
    Spawns clouds{3, 3};

    void frame() override {
        sweep();
        if (clouds.due()) {
            static constexpr Point places[] = {{-30, -20}, {0, 0}, {20, -10}};
            put(Cloud, stage.front, target.feet() + places[clouds.left]);
        }
    }
};

static const Moves here{{"AerialStrike", cast<EffectImpactAerialStrike>}};

}  // namespace tamlings::battle
