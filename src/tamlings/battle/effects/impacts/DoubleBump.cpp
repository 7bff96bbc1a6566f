/*
 * Puts two bumps in turn at the target's middle height, the second mirrored on the other side,
 * with a tint on each hit.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Two bumps, on the right and on the left.
struct EffectImpactDoubleBump : Effect {
    static constexpr Kind Bump = Kind("BumpSheet", 83, 56).frames("0-5", 1).hits(3);
    Tint tint{0xFFFFFF, 0.1};
    Spawns bumps{2, 11};

    void frame() override {
        if (bumps.due()) {
            // True only when no bumps remain to come, so with a larger count all but the last
            // would land on the right.
            const bool left = !bumps.left;
            put(Bump, target.front, left ? -50 : 50, -target.height / 2).mirror(left);
        }
        onHit([&] { tint.alpha = 0.6; });
    }
};

static const Moves here{{"DoubleBump", cast<EffectImpactDoubleBump>}};

}  // namespace tamlings::battle
