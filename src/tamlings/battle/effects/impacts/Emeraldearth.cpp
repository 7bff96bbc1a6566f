/*
 * Raises five emeralds on a counter, and answers the hit of each with a strike and three rocks
 * thrown up from its place.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Emeralds break out of the ground round the target, throw up rocks, and sink back.
struct EffectImpactEmeraldearth : Effect {
    // Five pictures up, picture 5 held for five steps and five pictures down make 15 steps of 3
    // frames, 45 in all.
    static constexpr Kind Emerald =
        Kind("EmeraldearthRiseSheet", 239, 182).frames("0-4,5*5,4-0", 3).hits(4).foot();
    static constexpr Kind Rock = Kind("EmeraldearthFallSheet", 49, 28).oneOf("0-5").falls(0);
    Hurt hurt{0x00CC00};
    Spawns emeralds{5, 3};

    void frame() override {
        onHit([&](Particle& p) {
            hurt.strike();
            for (int i = 0; i < 3; ++i)
                put(Rock, stage.front, p.at()).fling(whole(-3, 3), real(-25, -15), 1, whole(-10, 9));
        });
        // The parity of the count alternates emeralds between behind and in front, so they close
        // round the target.
        if (emeralds.due())
            put(Emerald, emeralds.left % 2 ? stage.back : stage.front, target.x + real(-150, 150),
                target.y + real(30, 60))
                .rotation = real(-5, 5);
    }
};

static const Moves here{{"Emeraldearth", cast<EffectImpactEmeraldearth>}};

}  // namespace tamlings::battle
