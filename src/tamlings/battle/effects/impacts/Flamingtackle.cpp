#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Three tackles of fire rush at the target's feet, its middle and its head.
struct EffectImpactFlamingtackle : Effect {
    // The fiery head is seen above its origin.
    static constexpr Kind Tackle = Kind("FlamingtackleSheet", 409, 266)
                                       .frames("0-11", 3)
                                       .hits(8)
                                       .corner(-300, -250)
                                       .moves([](Particle& p) { p.fly(20); });
    static constexpr float heights[] = {0.9, 0.5, 0};
    Hurt hurt{0x5EDFDF, 0.1};
    Shake screen;
    Spawns tackles{3, 11};

    void frame() override {
        if (!particles.empty()) screen.startNow(2);
        onHit([&] { hurt.strike(0.8, 15); });
        if (tackles.due())
            put(Tackle, stage.front, caster.middle())
                .mirror(way < 0)
                .stopAt({target.x, target.y - target.height * heights[tackles.left]});
    }
};

static const Moves here{{"Flamingtackle", cast<EffectImpactFlamingtackle>}};

}  // namespace tamlings::battle
