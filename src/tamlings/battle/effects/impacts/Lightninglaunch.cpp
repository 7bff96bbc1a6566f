/*
 * Each bolt is made of two halves put at the same point, one reaching up and one down. Only the
 * upper half has hits, so the lower one adds no strikes or explosions.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Lightning breaks out of the target, upwards and downwards at once.
struct EffectImpactLightninglaunch : Effect {
    static constexpr Kind Bolt = Kind("LightninglaunchBoltSheet", 103, 193).frames("0-2,0-2", 3);
    static constexpr Kind Up = Kind(Bolt).hits("1,5").corner(0, -193);
    static constexpr Kind Down = Kind(Bolt).corner(-103, 0);
    static constexpr Kind Explosion = Kind("LightninglaunchExplosionSheet", 97, 83).frames("0-3", 2);
    Hurt hurt{{0xC4FFF8, 0xEDD34C}};
    Spawns bolts{8, 6};

    void frame() override {
        onHit([&](Particle& p) {
            hurt.strike();
            put(Explosion, stage.front, target.feet() + Point{p.x, p.y});
        });
        if (!bolts.due()) return;
        // Place, size and mirroring are drawn once, before the loop, so that the two halves fit
        // together.
        const Point at = target.opaque();
        const bool other = coin();
        const double size = real(0.5, 1.1);
        for (const Kind* half : {&Up, &Down}) put(*half, target.front, at).scale(size).mirror(other);
    }
};

static const Moves here{{"Lightninglaunch", cast<EffectImpactLightninglaunch>}};

}  // namespace tamlings::battle
