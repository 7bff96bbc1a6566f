/*
 * One sweep carries the chain along: a dead tear leaves a splash, and a dead splash releases a
 * bird. The tint blinks on its own from the start.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Tears fall round the target, and out of each splash rises a bird.
struct EffectImpactPhoenixtears : Effect {
    static constexpr Kind Tear = Kind("PhoenixtearsDropSheet", 10, 16).plunges();
    static constexpr Kind Splash = Kind("PhoenixtearsSplashSheet", 40, 17).frames("0-2", 3);
    static constexpr Kind Bird = Kind("PhoenixtearsBirdSheet", 213, 120)
                                     .frames("0-3", 3)
                                     .loops()
                                     .fadesIn(0.1)
                                     .fadesOut(0.1, 21)
                                     .falls();
    Tint tint{0xFF0000};
    Spawns tears{10, 2};

    void begin() override { tint.blinks(0.6, 3, 3); }
    void frame() override {
        sweep([&](Particle& p) {
            // Birds end the chain. Without this test a dead bird would fall to the else branch and
            // release another, without end.
            if (!p.dead || p.is(Bird)) return;
            // Using the particle's own layer keeps the splash, and later the bird, on the tear's
            // side of the target.
            if (p.is(Tear))
                put(Splash, *p.parent(), p.at());
            else
                put(Bird, *p.parent(), p.at()).fling(std::trunc(real(-5, 5)), whole(-14, -5), 0);
        });
        // With a height of 200 a tear starts at -275, 75 above the head.
        if (tears.due())
            put(Tear, tears.left % 2 ? target.outerBack : target.outerFront, real(-100, 100),
                -target.height - 75)
                .fling(0, whole(10, 17), 0);
    }
};

static const Moves here{{"Phoenixtears", cast<EffectImpactPhoenixtears>}};

}  // namespace tamlings::battle
