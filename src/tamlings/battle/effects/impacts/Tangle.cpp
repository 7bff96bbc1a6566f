/*
 * Wraps the target in a front and a back vine, squeezes it in bursts of leaves, then plays the
 * vines backwards. play sets the order and frame does the squeezes; the spawner that play starts
 * joins them.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Vines grow round the target, squeeze it five times, and sink back.
struct EffectImpactTangle : Effect {
    static constexpr Kind Vine =
        Kind("TangleSheet", 293, 354).frames("0-4", 2).holds().corner(-176, -354).scenery();
    static constexpr Kind Leaf = Kind("TangleLeafSheet", 198, 104).fadesOut(0.1, 30).moves([](Particle& p) {
        p.fall();
        p.vx *= 0.95f;
    });
    Tint tint{0xFFFFFF, 0.05};
    Shake screen{{-2, 1}, {0, 1}};
    Spawns squeezes{0, 15};

    Script play() override {
        // play keeps both references across its waits, so the vines must stay alive until it ends.
        Particle& front = put(Vine, target.outerFront, -10, 5).scale(real(0.8, 0.9));
        Particle& back = put(Vine, target.outerBack, 10, -15).scale(real(0.9, 1)).mirror();
        // The back vine loses 25 from each colour, so it looks darker than the front one.
        back.color = {1, 1, 1, 1, -25, -25, -25};
        // Both vines start together with the same frames, so waiting for one is enough.
        co_await until([&back] { return back.done; });
        squeezes.start(5);
        squeezes.wait = 5;
        co_await until([this] { return quiet(); });
        for (int i = 4; i >= 0; --i) {
            co_await frames(2);
            front.frame = back.frame = i;
        }
        co_await frames(2);
    }
    void frame() override {
        if (squeezes.due()) {
            screen.startNow(10);
            tint.alpha = 0.9;
            for (int i = 0; i < 10; ++i)
                put(Leaf, coin() ? target.front : target.outerFront, real(-20, 20))
                    .scale(real(0.15, 0.3))
                    .fling(real(-8, 8), real(-11, -7), 0.35, real(-2, 2))
                    .rotation = real(0, 360);
        }
    }
};

static const Moves here{{"Tangle", cast<EffectImpactTangle>}};

}  // namespace tamlings::battle
