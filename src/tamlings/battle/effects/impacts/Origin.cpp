#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Five tall explosions rise from the ground under the target.
struct EffectImpactOrigin : Effect {
    static constexpr Kind Explosion = Kind("OriginSheet", 134, 368).frames("0-5", 3).hits(1).foot();
    Blow blow{0xFFFF00, 0.02};
    Spawns explosions{5, 3};

    void frame() override {
        onHit([&] { blow.strike(); });
        if (explosions.due())
            put(Explosion, target.front, real(-100, 100), real(-10, 10)).rotation = real(-15, 16);
    }
};

static const Moves here{{"Origin", cast<EffectImpactOrigin>}};

}  // namespace tamlings::battle
