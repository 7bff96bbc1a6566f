/*
 * Puts six snares one after another with random size, tilt and side, and raises a tint when one
 * hits.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Tall snares grow up through the target, and sink back.
struct EffectImpactDevilssnare : Effect {
    // The hit is a position in the list, not a picture: there is no picture 7, and the seventh
    // step falls while picture 6 is held.
    static constexpr Kind Snare =
        Kind("DevilssnareSheet", 145, 610).frames("0-6,6*2,5-0", 2).hits(7).foot(0, 100);
    Tint tint{{0xFF0000, 0x990000}, 0.1};
    Spawns snares{6, 5};

    void frame() override {
        // Only a draw of 0 puts the snare behind the target.
        if (snares.due())
            put(Snare, whole(0, 3) ? target.outerFront : target.outerBack, whole(-20, 20), -target.height / 2)
                .scale(real(0.8, 1.2))
                .mirror(coin())
                .rotation = whole(-40, 40);
        onHit([&] { tint.alpha = 0.6; });
    }
};

static const Moves here{{"Devilssnare", cast<EffectImpactDevilssnare>}};

}  // namespace tamlings::battle
