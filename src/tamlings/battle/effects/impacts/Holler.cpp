/*
 * A single particle drives everything: as it spins and grows it reports a hit at every third age,
 * and each hit renews the colour and the screen's shaking.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A cry spins over the target and grows, and everything shakes.
struct EffectImpactHoller : Effect {
    static constexpr Kind Cry =
        Kind("HollerSheet", 400, 400).fadesIn(0.1).fadesOut(0.1, 60).moves([](Particle& p) {
            p.rotation += 5;
            if (p.age <= 10 || p.age > 60) return;
            // Joins on to the 0.5 set in begin(): 0.51 at age 11, and full size at age 60.
            p.scale(0.01 * (40 + p.age));
            p.hit = p.age % 3 == 0;
        });
    Blow blow{{0x0000FF, 0xFF0000}, 0.02};

    void begin() override { put(Cry, stage.front, target.x, target.y - caster.height / 2).scale(0.5); }
    void frame() override {
        onHit([&] { blow.strike({.colour = 0.8, .screen = 15, .target = 0}); });
    }
};

static const Moves here{{"Holler", cast<EffectImpactHoller>}};

}  // namespace tamlings::battle
