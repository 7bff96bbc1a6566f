/*
 * Brings a tail down on the target, squashes it and lets it spring back. play times the squash,
 * while frame answers the same hit with a strike, a cloud and two stars.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A tail comes down on the target and presses it flat.
struct EffectImpactTailwham : Effect {
    static constexpr Kind Tail =
        Kind("TailwhamSheet", 460, 578).frames("0-4", 5).hits(3).corner(-70, -578).fadesOut(0.2, 25);
    static constexpr Kind Cloud = Kind("TailwhamCloudSheet", 625, 287).frames("0-2", 3).corner(-312, -193);
    static constexpr Kind Star = Kind("TailwhamStarSheet", 53, 53).falls(0);
    Blow blow{0xFF0000};

    Script play() override {
        // Waits for the tail's hit, not its end; otherwise the target would flatten too early or
        // stay upright under the tail.
        co_await hit(put(Tail, target.front).scale(0.75).mirror(way > 0));
        target.scaleY = 0.25;
        co_await springBack(0.5, 0.5);
    }
    void frame() override {
        onHit([&] {
            blow.strike();
            put(Cloud, target.front);
            for (int i = 0; i < 2; ++i)
                put(Star, stage.front, target.x, target.y - 50).fling(real(-5, 5), real(-15, -10), 1);
        });
    }
};

static const Moves here{{"Tailwham", cast<EffectImpactTailwham>}};

}  // namespace tamlings::battle
