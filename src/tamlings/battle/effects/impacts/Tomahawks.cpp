/*
 * A spawner sends the tomahawks one by one, and each hit strikes the target and leaves an
 * explosion at that spot.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Six tomahawks spin at the target.
struct EffectImpactTomahawks : Effect {
    static constexpr Kind Tomahawk =
        Kind("TomahawksMainSheet", 124, 111).frames("0-3", 3).loops().crosses().moves([](Particle& p) {
            // Grows by 2 % a step, so 25 becomes about 30.5 after ten. Multiplying keeps the sign,
            // so it serves both directions.
            p.vx *= 1.02f;
        });
    static constexpr Kind Explosion = Kind("TomahawksExplosionSheet", 303, 261).frames("0-3", 3);
    Hurt hurt{0xFF0000};
    Spawns tomahawks{6, 3};

    void frame() override {
        onHit([&](Particle& p) {
            hurt.strike();
            put(Explosion, stage.front, p.at());
        });
        if (tomahawks.due()) send(Tomahawk, 200, real(25, 30)).mirror();
    }
};

static const Moves here{{"Tomahawks", cast<EffectImpactTomahawks>}};

}  // namespace tamlings::battle
