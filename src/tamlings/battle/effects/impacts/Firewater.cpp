/*
 * Sends flames inwards at the spawner's beat; no hit is awaited, as a new flame lights the tint
 * itself.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Tongues of flame sweep over the target from both sides.
struct EffectImpactFirewater : Effect {
    static constexpr Kind Flame =
        Kind("FirewaterSheet", 210, 59).frames("0-2", 1).loops().foot().falls().lives(16);
    Tint tint{0xFF9900, 0.1};
    Spawns flames{25, 4, 2};

    void frame() override {
        if (flames.due()) {
            // The side decides the direction: from 100 a flame moves left, from -100 it is
            // mirrored and moves right.
            const int x = whole(-150, 149);
            put(Flame, coin() ? target.front : target.back, x, -real(0, 1) * target.height)
                .mirror(x <= 0)
                .vx = real(5, 10) * (x > 0 ? -1 : 1);
            tint.alpha = 0.7;
        }
    }
};

static const Moves here{{"Firewater", cast<EffectImpactFirewater>}};

}  // namespace tamlings::battle
