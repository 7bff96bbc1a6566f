/*
 * Puts feelers on the target at the spawner's beat, and lets a feeler's hit strike the blow and
 * leave the bubble.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Feelers lash at the target from all sides, and each leaves a bubble.
struct EffectImpactFeelerflail : Effect {
    static constexpr Kind Feeler =
        Kind("FeelerflailLeftSheet", 405, 434).frames("0-4", 3).hits(3).corner(-202, -264).fadesOut(0.2, 15);
    static constexpr Kind Bubble = Kind("FeelerflailBubbleSheet", 157, 177).grows(0.1).lives(4);
    Blow blow{0xFF0000, 0.05, 0xDF7E00};
    Spawns feelers{7, 3};

    void frame() override {
        onHit([&](Particle& p) {
            blow.strike({.colour = 0.8, .light = 0.8, .screen = 15, .target = 20});
            // The bubble lands across the middle from its feeler: one at 60 leaves it at -40, one
            // at -60 at 40.
            put(Bubble, target.front, p.x + (p.x > 0 ? -100 : 100), p.y - 30).scale(0.6);
        });
        if (feelers.due()) {
            // Drawn once, as the same x decides both the place and the mirroring.
            const double x = real(-100, 100);
            put(Feeler, target.front, x, real(-15, 15)).scale(0.75).mirror(x > 0);
        }
    }
};

static const Moves here{{"Feelerflail", cast<EffectImpactFeelerflail>}};

}  // namespace tamlings::battle
