/*
 * Lets the fire play out beside the caster before the explosions begin on the target, and leaves
 * the hurting to the explosions' hits.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// The caster strikes with fire, and three explosions burst on the target.
struct EffectImpactFierybash : Effect {
    static constexpr Kind Fire = Kind("FierybashProjectileSheet", 441, 247).frames("0-5", 3);
    static constexpr Kind Explosion = Kind("FierybashExplosionSheet", 213, 173).frames("0-4", 3).hits(2);
    Hurt hurt{0xFF0000, 0.03};
    // Starts with nothing to spawn, so the explosions wait for start(3).
    Spawns explosions{0, 3};

    void begin() override {
        put(Fire, stage.front, caster.x + 150 * caster.looks, caster.middle().y).mirror(caster.looks > 0);
    }
    void frame() override {
        sweep([&](Particle& p) {
            // Fire declares no hits, so its death is the cue.
            if (p.dead && p.is(Fire)) explosions.start(3);
            if (!p.hit) return;
            hurt.strike(0.8, 25);
        });
        if (explosions.due()) put(Explosion, stage.front, target.spot());
    }
};

static const Moves here{{"Fierybash", cast<EffectImpactFierybash>}};

}  // namespace tamlings::battle
