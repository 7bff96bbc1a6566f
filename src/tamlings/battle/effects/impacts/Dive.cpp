/*
 * Drops one diver from above and answers its hit with a tint, a squash, a cloud and a ground
 * burst. The squash is undone bit by bit in the frames that follow.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A diver drops onto the target's head, ever faster, and squashes the target a little.
struct EffectImpactDive : Effect {
    static constexpr Kind Diver = Kind("DiveSheet", 140, 208).frames("0-3,2-1", 2).loops().foot().drops();
    static constexpr Kind Cloud = Kind("DiveCloudSheet", 272, 57).frames("0-3", 2).corner(-136, 0);
    static constexpr Kind Ground = Kind("DiveImpactSheet", 401, 45).frames("0-2", 1).foot();
    Tint tint{0xFFFFFF, 0.1};

    void begin() override { put(Diver, target.outerFront, 0, -600).fling(0, 30, 3); }
    void frame() override {
        // Runs before the hits, so a fresh squash is not eased in the same frame. With a rest
        // height of 1, the way back from 0.8 takes about four frames.
        target.scaleY = std::min(target.scaleY + 0.05f, target.restY);
        onHit([&] {
            tint.alpha = 0.8;
            // Taken from restY, not from the current scale, so squashes can't add up.
            target.scaleY = 0.8f * target.restY;
            put(Cloud, target.outerFront);
            put(Ground, target.outerFront);
        });
    }
};

static const Moves here{{"Dive", cast<EffectImpactDive>, {.soundFrom = 150}}};

}  // namespace tamlings::battle
