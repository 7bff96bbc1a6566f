/*
 * Plays a column of sand at the target, with its foot as the anchor, and strikes the default blow
 * when the sand reports its hit.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Sand shoots up under the target.
struct EffectImpactAncientsands : Effect {
    static constexpr Kind Sands = Kind("AncientsandsSheet", 359, 403).frames("0-11", 3).hits(4).foot();
    Blow blow{0xE5B198, 0.02};

    void begin() override { put(Sands, target.front); }
    void frame() override {
        onHit([&] { blow.strike(); });
    }
};

static const Moves here{{"Ancientsands", cast<EffectImpactAncientsands>}};

}  // namespace tamlings::battle
