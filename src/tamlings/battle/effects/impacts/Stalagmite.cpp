/*
 * Spawns spikes before or behind the target at random, and renews shake, flash and tint with each.
 * A spike's kind moves it up and down again, and its rubble is put into the spike itself, so it is
 * placed relative to it.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Ten stalagmites push up out of the ground round the target, among flying rubble.
struct EffectImpactStalagmite : Effect {
    static constexpr Kind Spike = Kind("StalagmiteSheet", 66, 222).foot().lives(50).moves([](Particle& p) {
        const int step = p.age / 2;
        // The spike rises from 111 to 50 at step 7, or age 14, then sinks by 10 a step: 110 at
        // step 13, and 220 at step 24, its last.
        p.slide.y = step < 7 ? 111 - 10 * step : 10 * (step - 7) + 50;
    });
    static constexpr Kind Rubble = Kind("StalagmiteRockSheet", 47, 30).scenery();
    static constexpr Kind Stone = Kind("StalagmiteRockSheet", 47, 30).falls(0).scenery();
    Tint tint{0x663300, 0.1}, flash{stage.front, 0xFF0000, 0.5};
    Shake screen{{-5, 5}, {0, 5}};
    Spawns spikes{10, 3};

    void frame() override {
        sweep();
        if (spikes.due()) {
            screen.startNow(15);
            flash.alpha = tint.alpha = 0.8;
            Particle& spike = put(Spike, coin() ? target.outerFront : target.outerBack, real(-100, 100));
            spike.scale(real(0.7, 1)).rotation = real(0, 10) * sign();
            // Starts it at the depth of step 0, so that it does not show at full height before its
            // kind first moves it.
            spike.slide.y = 111;
            for (int i = 0; i < 5; ++i) {  // its rubble
                put(Rubble, spike, real(-50, 50), real(-10, 10)).scale(real(0.7, 1)).rotation =
                    real(0, 10) * sign();
                put(Stone, spike, real(-50, 50), real(-10, 10))
                    .scale(real(0.6, 0.9))
                    .fling(whole(-3, 3), real(-25, -15), 2, whole(-10, 0));
            }
        }
    }
};

static const Moves here{{"Stalagmite", cast<EffectImpactStalagmite>}};

}  // namespace tamlings::battle
