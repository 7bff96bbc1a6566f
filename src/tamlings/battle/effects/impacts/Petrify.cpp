/*
 * A bolt flies from the caster to the target, and once it is gone the explosion, the stone cover
 * and the shake start together.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A bolt turns the target to stone for a moment.
struct EffectImpactPetrify : Effect {
    static constexpr Kind Bolt = Kind("PetrifyProjectileSheet", 360, 66).leftEnd().flies(45);
    static constexpr Kind Explosion = Kind("PetrifyExplosionSheet", 185, 185).frames("0-4", 2);
    Shake shaken{target};

    Script play() override {
        // Taken once, so that the bolt stops at the very point where the explosion appears.
        const Point to = target.middle();
        Particle& bolt = put(Bolt, stage.front, caster.x, to.y).mirror(way > 0).stopAt(to);
        co_await gone(bolt);
        put(Explosion, stage.front, to);
        cover("PetrifyFillSheet", 2.5, 1, 0.5);
        shaken.start(25);
    }
};

static const Moves here{{"Petrify", cast<EffectImpactPetrify>}};

}  // namespace tamlings::battle
