/*
 * Puts one tail at the start, and on its hit does all the rest in a single frame: the blow, a
 * bubble and five stars, all from the same point.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A tail snaps at the target, and stars fly out of it.
struct EffectImpactSnap : Effect {
    static constexpr Kind Tail =
        Kind("SnapTailSheet", 420, 226).frames("0-5", 3).hits(3).fadesOut(0.2, 18).rightEnd();
    static constexpr Kind Bubble = Kind("SnapBubbleSheet", 157, 177).grows(0.1).fadesOut(0.05, 0);
    static constexpr Kind Star = Kind("SnapStarSheet", 53, 53).fadesOut(0.02, 0).falls(0);
    Blow blow{0x000000, 0.1, 0xFF0000, 0.5};
    // Worked out once, when the effect is made, so the target must be known by then.
    const float middle = -target.height / 2;

    void begin() override { put(Tail, target.front, 0, middle).mirror(way < 0); }
    void frame() override {
        onHit([&] {
            blow.strike({.colour = 0.8, .light = 0.8, .screen = 15, .target = 20});
            put(Bubble, target.front, 0, middle);
            // The sideways speed is 2 to 7 with a random sign, so no star goes straight up.
            for (int i = 0; i < 5; ++i)
                put(Star, target.front, 0, middle)
                    .fling(real(2, 7) * sign(), real(-15, -10), 0.8, whole(3, 9) * sign())
                    .rotation = whole(0, 359);
        });
    }
};

static const Moves here{{"Snap", cast<EffectImpactSnap>}};

}  // namespace tamlings::battle
