/*
 * Launches seven balls from the caster's middle, and answers each arrival with an explosion, a
 * flash and a shake. Hits are handled before the next launch.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Seven balls fly at the target, and the screen lights up with each.
struct EffectImpactSupersting : Effect {
    static constexpr Kind Ball =
        Kind("SuperstingBallSheet", 70, 76).frames("0-6", 2).loops().fadesIn(0.2).flies(35);
    static constexpr Kind Explosion = Kind("SuperstingExplosionSheet", 138, 138).frames("0-4", 2);
    Tint flash{stage.front, 0xFFFF99, 0.4};
    Shake screen;
    Spawns balls{7, 5};

    void frame() override {
        onHit([&](Particle& p) {
            // Set, not added to, so hits in quick succession renew the flash and never push it
            // past 1.
            flash.alpha = 1;
            screen.start(20);
            put(Explosion, stage.front, p.at());
        });
        if (balls.due()) put(Ball, stage.front, caster.middle()).stopAt(target.spot());
    }
};

static const Moves here{{"Supersting", cast<EffectImpactSupersting>}};

}  // namespace tamlings::battle
