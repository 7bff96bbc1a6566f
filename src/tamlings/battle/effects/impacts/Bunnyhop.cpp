/*
 * Bunnies are put out on the near side of the target, turned to face along the attack. Each hit
 * strikes the blow and tosses six leaves from around the target's middle.
 */
#include "tamlings/battle/effects/impacts/Jolt.h"
#include "tamlings/battle/effects/impacts/Leaf.h"

namespace tamlings::battle {

// Three bunnies leap at the target, and leaves fly up.
struct EffectImpactBunnyhop : Effect {
    static constexpr Kind Bunny =
        Kind("BunnyhopSheet", 173, 267).frames("0-3", 3).hits(3).leftEnd().fadesOut(0.3, 12);
    static constexpr Kind Leaf = Kind("BunnyhopLeafSheet", 24, 51).oneOf("0-2").fadesIn(0.2).falls(0);
    Blow blow{0x00FF00, 0.1, 0xFFFFFF, 0.5};
    Spawns bunnies{3, 8};

    void frame() override {
        onHit([&] {
            blow.strike({.colour = 0.8, .light = 0.8, .screen = 15, .target = 20});
            for (int i = 0; i < 6; ++i)
                toss(put(Leaf, stage.front, target.x + real(-100, 100), target.middle().y + real(-100, 100)))
                    .rotation = 90 * i;
        });
        if (bunnies.due())
            put(Bunny, target.front, -180 * way, -100).mirror(way < 0).rotation = real(-15, 15);
    }
};

static const Moves here{{"Bunnyhop", cast<EffectImpactBunnyhop>, {.onSelf = cast<Jolt>}}};

}  // namespace tamlings::battle
