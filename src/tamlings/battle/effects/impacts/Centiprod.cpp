/*
 * One centipede plays its jab three times over. Each jab strikes the blow, but only the last one
 * adds the light and shakes the screen.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A centipede rears up and jabs the target three times.
struct EffectImpactCentiprod : Effect {
    static constexpr Kind Centipede =
        Kind("CentiprodSheet", 554, 431).frames("0-3*3", 3).hits("2,6,10").fadesOut(0.1, 36);
    Blow blow{0x6699CC};

    Script play() override {
        co_await frames(1);
        put(Centipede, stage.front, target.x - 200 * way, target.y - 225).mirror(way > 0);
    }
    void frame() override {
        sweep([&](Particle& p) {
            const bool last = p.frame == 10;
            if (p.hit) blow.strike({.light = float(last), .screen = last ? 20 : 0});
        });
    }
};

static const Moves here{{"Centiprod", cast<EffectImpactCentiprod>}};

}  // namespace tamlings::battle
