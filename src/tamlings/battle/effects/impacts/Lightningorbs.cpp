/*
 * Five balls appear in turn at points given by target.opaque(), and each hit strikes the hurt
 * effect and leaves an explosion on the ball's own layer, at the ball's place.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Small balls of lightning appear on the target, and burst.
struct EffectImpactLightningorbs : Effect {
    static constexpr Kind Ball = Kind("LightningorbsBallSheet", 56, 55).frames("0-6", 2).hits();
    static constexpr Kind Explosion = Kind("LightningorbsExplosionSheet", 276, 276).frames("0-4", 2);
    Hurt hurt{0x0099CC, 0.03};
    Spawns balls{5, 3};

    void frame() override {
        onHit([&](Particle& p) {
            hurt.strike(0.8, 15);
            put(Explosion, target.front, p.at());
        });
        if (balls.due()) put(Ball, target.front, target.opaque());
    }
};

static const Moves here{{"Lightningorbs", cast<EffectImpactLightningorbs>}};

}  // namespace tamlings::battle
