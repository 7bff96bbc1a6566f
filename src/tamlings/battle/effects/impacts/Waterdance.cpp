/*
 * frame() spawns the small dancers of the ring; play() waits for quiet() and then adds the large
 * one.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Water dances in a ring round the target, and then as high as it is.
struct EffectImpactWaterdance : Effect {
    static constexpr Kind Dancer = Kind("WaterdanceSheet", 307, 312).frames("0-7", 2).hits(5).foot();
    Tint tint{{0x0000FF, 0x58E7AE}, 0.1}, flash{stage.front, {0x0000FF, 0x58E7AE}, 0.05};
    Spawns dancers{21, 2};

    Script play() override {
        co_await until([this] { return quiet(); });
        put(Dancer, target.outerFront, 0, 10);
    }
    void frame() override {
        if (dancers.due()) {
            // Eight places 45 degrees apart make a flat ring, with y from -20 to 10; 21 dancers go
            // round it more than twice.
            const double angle = dancers.left % 8 * M_PI / 4, y = 15 * std::sin(angle) - 5;
            put(Dancer, target.around(y), 90 * std::cos(angle), y).scale(0.5);
        }
        onHit([&](Particle& p) {
            // Size tells the dancers apart: those of the ring have scale 0.5, the last keeps 1 and
            // lights the flash instead.
            if (p.scaleX < 1)
                tint.alpha = 0.5;
            else
                flash.alpha = 0.9;
        });
    }
};

static const Moves here{{"Waterdance", cast<EffectImpactWaterdance>, {.soundFrom = 100}}};

}  // namespace tamlings::battle
