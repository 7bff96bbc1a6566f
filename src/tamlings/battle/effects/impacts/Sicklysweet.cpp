#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Four sweets fly at the target one after another, and burst.
struct EffectImpactSicklysweet : Effect {
    static constexpr Kind Sweet =
        Kind("SicklySweetStrikeSheet", 196, 53).frames("0-2", 2, 3).loops().flies(50);
    static constexpr Kind Burst = Kind("SicklySweetExplosionSheet", 160, 70).frames("0-4", 3, 2);
    Tint tint{0xCC3399, 0.2};
    Shake shaken{target, {-3, 1}, {-3, 2}};
    Spawns sweets{4, 3};

    void frame() override {
        onHit([&](Particle& p) {
            tint.alpha = 0.8;
            shaken.startNow(15);
            put(Burst, stage.front, p.at()).mirror(coin());
        });
        if (sweets.due())
            put(Sweet, stage.front, caster.middle()).aim(target.x, target.y - target.height * real(0, 1));
    }
};

static const Moves here{{"Sicklysweet", cast<EffectImpactSicklysweet>}};

}  // namespace tamlings::battle
