/*
 * Pincers are spawned round the target's feet, and a snap shakes screen and target, lights the
 * tint and sets off an explosion behind.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Pincers burst out of the ground round the target, snap, and sink back.
struct EffectImpactPincerquake : Effect {
    static constexpr Kind Pincer = Kind("PincerquakeSheet", 221, 178).frames("0-6,5-6,5-1", 3).hits(6).foot();
    static constexpr Kind Explosion = Kind("PincerquakeExplosionSheet", 185, 185).frames("0-4", 3);
    Tint tint{0xFF0000, 0.05};
    Shake screen{{-5, 5}, {0, 5}}, shaken{target, {-3, 1}, {-3, 2}};
    Spawns pincers{10, 3};

    void frame() override {
        onHit([&](Particle& p) {
            screen.startNow(15);
            shaken.startNow(30);
            tint.alpha = 0.8;
            // The explosion sits 75 to the side given by the sign of scaleX: a pincer at x 40 with
            // a negative scale gives -35.
            put(Explosion, target.outerBack, p.x + std::copysign(75, p.scaleX), p.y - 150);
        });
        if (pincers.due()) {
            Particle& pincer = atFeet(Pincer, 200, 25);
            // The side is known once atFeet() has placed the pincer.
            pincer.mirror(pincer.x > 0);
        }
    }
};

static const Moves here{{"Pincerquake", cast<EffectImpactPincerquake>}};

}  // namespace tamlings::battle
