/*
 * The tusk's hit drives everything: play() waits for it before the throw, and frame() answers it
 * with the shake and the bubble.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A tusk tosses the target into the sky; it falls back and bounces.
struct EffectImpactTrunktusks : Effect {
    static constexpr Kind Tusk =
        Kind("TrunktusksSheet", 559, 615).frames("0-4", 3).hits(3).foot().fadesOut(0.1, 15);
    static constexpr Kind Bubble = Kind("TrunktusksBubbleSheet", 167, 267).grows(0.2).lives(4);
    Shake screen{{-5, 5}, {0, 5}};

    Script play() override {
        co_await hit(put(Tusk, target.outerFront, -220 * way, 200).mirror(way > 0));
        // Must be awaited, as the fall moves the same y.
        co_await tween(target, 0.5, {.y = -stage.top.height()});
        // Aims at homeY, not at a height noted before the throw, so the target ends in its proper
        // place.
        co_await tween(target, 1, {.y = target.homeY}, {.ease = Ease::BounceOut});
    }
    void frame() override {
        onHit([&] {
            screen.startNow(15);
            put(Bubble, target.outerFront, 0, -50).scale(0.3).update();
        });
    }
};

static const Moves here{{"Trunktusks", cast<EffectImpactTrunktusks>}};

}  // namespace tamlings::battle
