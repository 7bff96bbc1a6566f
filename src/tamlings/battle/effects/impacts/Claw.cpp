/*
 * A single particle makes the three slashes. It begins at -81 degrees and is turned at ages 8 and
 * 15, between one hit and the next, so turns and hits must be moved together.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// One claw slashes three times, each time at another angle.
struct EffectImpactClaw : Effect {
    static constexpr Kind Slash =
        Kind("ClawSheet", 226, 296).frames("6-0*3", 1, 2).hits("3,10,17").moves([](Particle& p) {
            if (p.age == 8) p.rotation = 10;
            if (p.age == 15) p.rotation = -126;
        });
    Tint tint{0xFFFFFF, 0.1};

    void begin() override { put(Slash, target.front, 0, -target.height / 2).rotation = -81; }
    void frame() override {
        onHit([&] { tint.alpha = 0.8; });
    }
};

static const Moves here{{"Claw", cast<EffectImpactClaw>}};

}  // namespace tamlings::battle
