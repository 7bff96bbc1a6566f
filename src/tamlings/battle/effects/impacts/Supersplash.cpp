/*
 * Launches five jets from the caster at intervals and strikes the target as each arrives.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Five jets of water shoot at the target, and splash where they hit it.
struct EffectImpactSupersplash : Effect {
    static constexpr Kind Jet =
        Kind("SupersplashSheet", 141, 239).frames("0-5", 0).rightEnd().fadesIn(0.2).moves([](Particle& p) {
            // Acts at ages 3, 5, 7 and so on.
            if (p.age < 3 || p.age % 2 == 0) return;
            if (p.done) {
                p.dead = p.frame == 5;
                p.frame = std::min(p.frame + 1, 5);
                return;
            }
            // In flight the frame flips between 0 and 1; after arrival it runs on to 5, and the
            // step after that ends the jet.
            p.done = p.hit = p.fly(50);
            p.frame = 1 - p.frame;
        });
    Hurt hurt{0x0000FF, 0.04};
    Spawns jets{5, 6};

    void frame() override {
        onHit([&] { hurt.strike(0.8, 25); });
        if (jets.due()) put(Jet, stage.front, caster.middle()).aim(target.spot());
    }
};

static const Moves here{{"Supersplash", cast<EffectImpactSupersplash>}};

}  // namespace tamlings::battle
