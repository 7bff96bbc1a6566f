/*
 * Fires kicks from the caster's middle, and answers each hit with a hurt and a burst where the
 * kick is.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Eight kicks fly at the target.
struct EffectImpactFlyingkick : Effect {
    static constexpr Kind Kick =
        Kind("FlyingkickProjectileSheet", 127, 19).frames("0-2", 3).loops().rightEnd().fadesIn(0.2).flies(30);
    static constexpr Kind Burst = Kind("FlyingkickExplosionSheet", 25, 24).frames("0-5", 3);
    Hurt hurt{0x66CCFF};
    Spawns kicks{8, 3};

    void frame() override {
        onHit([&](Particle& p) {
            hurt.strike();
            put(Burst, stage.front, p.at());
        });
        // Each kick asks for a spot of its own. A negative way flips the picture vertically, so
        // that it is not upside down when aimed left.
        if (kicks.due()) put(Kick, stage.front, caster.middle()).aim(target.spot()).scaleY = way;
    }
};

static const Moves here{{"Flyingkick", cast<EffectImpactFlyingkick>}};

}  // namespace tamlings::battle
