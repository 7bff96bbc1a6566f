/*
 * A single head waits over the caster until its animation is done, then flies to a point 25 above
 * the target's middle. Its arrival strikes the hurt effect and scatters three explosions.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A head gathers its charge, and shoots at the target, ever faster.
struct EffectImpactLightningcharge : Effect {
    static constexpr Kind Head =
        Kind("LightningchargeHeadSheet", 253, 237).frames("0-4", 3).holds().moves([](Particle& p) {
            if (!p.done) return;
            p.hit = p.dead = p.fly(p.vx);
            // The speed grows by a tenth and is cut to a whole number: 30, 33, 36, 39, 42. From a
            // start below 10 it would never grow.
            p.vx = std::trunc(exact(p.vx * 1.1));
        });
    static constexpr Kind Explosion = Kind("LightningchargeExplosionSheet", 166, 166).frames("0-4", 3);
    Hurt hurt{0x7078A6, 0.03};

    void begin() override {
        Particle& head = put(Head, stage.front, caster.middle());
        head.mirror(way < 0).stopAt(target.middle() - Point{0, 25});
        head.vx = 30;
    }
    void frame() override {
        onHit([&] {
            hurt.strike();
            for (int i = 0; i < 3; ++i) put(Explosion, stage.front, target.spot());
        });
    }
};

static const Moves here{{"Lightningcharge", cast<EffectImpactLightningcharge>}};

}  // namespace tamlings::battle
