/*
 * The pincer is placed high on the near side, and play() waits for its snap. Then two swipes, each
 * with a strike, are laid on the far side.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A pincer snaps shut high over the target, and wipes down its other side.
struct EffectImpactPincerpolish : Effect {
    static constexpr Kind Pincer = Kind("PincerpolishSheet", 596, 422)
                                       .frames("0-3", 2, 16)
                                       .hits(1)
                                       .corner(-400, -211)
                                       .fadesIn(0.1)
                                       .fadesOut(0.1, 22);
    static constexpr Kind Swipe = Kind("PincerpolishSwipeSheet", 204, 611).fadesIn(0.3).fadesOut(0.1, 3);
    Blow blow{0x669966};

    Particle& high(const Kind& kind, double x) {
        // The smaller y is the higher place. For a target at y 0 with a height of 200, -350 wins
        // over -150, so the pincer never hangs lower than that.
        return put(kind, stage.front, x, std::min(target.y - 0.75 * target.height, -350.)).mirror(way < 0);
    }
    Script play() override {
        co_await hit(high(Pincer, target.x - 50 * way));
        for (int i = 0; i < 2; ++i) {
            blow.strike();
            high(Swipe, target.x + 50 * way).under();
            // Sets the two swipes one frame apart.
            co_await frames(1);
        }
    }
};

static const Moves here{{"Pincerpolish", cast<EffectImpactPincerpolish>}};

}  // namespace tamlings::battle
