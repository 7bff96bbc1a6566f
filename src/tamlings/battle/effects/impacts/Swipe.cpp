/*
 * Plays two mirrored swipes over the target and tints it at each hit.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Two swipes, from one side and the other.
struct EffectImpactSwipe : Effect {
    static constexpr Kind Swipe = Kind("SwipeSheet", 229, 62).frames("0-3", 1).hits(4).fadesOut(0.4, 4);
    Tint tint{0xFFFFFF, 0.1};
    Spawns swipes{2, 11};

    void frame() override {
        // left is 1 after the first spawn and 0 after the second, so the second is mirrored.
        if (swipes.due()) put(Swipe, target.outerFront, 0, -target.height / 2).mirror(!swipes.left);
        onHit([&] { tint.alpha = 0.8; });
    }
};

static const Moves here{{"Swipe", cast<EffectImpactSwipe>}};

}  // namespace tamlings::battle
