/*
 * A plain sequence: the swirl must be gone before the bubble appears, and the letter comes a
 * little later, up and to the right of it.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A swirl of letters, and the target snores in a bubble.
struct EffectImpactDeepsleep : Effect {
    static constexpr Kind Swirl = Kind("DeepsleepZSwirlSheet", 368, 238).frames("0-14", 3);
    static constexpr Kind Bubble = Kind("DeepsleepBubbleSheet", 203, 179).frames("0-2", 6).holds().scenery();
    static constexpr Kind Letter = Kind("DeepsleepZSheet", 99, 74).frames("0-2", 7);

    Script play() override {
        co_await frames(1);
        co_await gone(put(Swirl, target.outerFront, 0, -target.height / 4));
        const float x = 0.75f * target.width, y = -0.75f * target.height;
        put(Bubble, target.outerFront, x, y);
        // Two bubble pictures of 6 frames each, so the letter comes up with the third.
        co_await frames(12);
        put(Letter, target.outerFront, x + 20, y - 20);
    }
};

static const Moves here{{"Deepsleep", cast<EffectImpactDeepsleep>}};

}  // namespace tamlings::battle
