/*
 * The script opens the flower, tints the target and closes the flower again, while frame() adds a
 * bubble a frame. Its waits of 32, 20 and 14 frames make 66, just as many as there are bubbles.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A flower opens behind the target, and drinks bubbles from all around.
struct EffectImpactReplenish : Effect {
    static constexpr Kind Flower = Kind("ReplenishFlowerSheet", 251, 182).frames("0-3", 4, 1).holds();
    static constexpr Kind Closing = Kind("ReplenishFlowerSheet", 251, 182).frames("3-0", 4, 2);
    static constexpr Kind Bubble =
        Kind("ReplenishBubbleSheet", 25, 24).frames("5-0", 3).holds().scenery().moves([](Particle& p) {
            // Both parts shrink alike, so a bubble heads straight for the origin, fastest when far
            // off. From -50 it passes -5 in 13 steps, from -449 in 25.
            p.x /= 1.2f;
            p.y /= 1.2f;
            p.dead = p.y > -5;
        });
    Tint tint{0x99FF99};
    Spawns bubbles{66, 1};

    Script play() override {
        put(Flower, target.back);
        co_await frames(32);
        co_await tween(tint, 20 / 30., {.alpha = 1}, {.ease = Ease::Linear});
        // Not awaited: it runs within the 14 frames below.
        tween(tint, 10 / 30., {.alpha = 0}, {.ease = Ease::Linear});
        co_await frames(14);
        removeAll();
        co_await gone(put(Closing, target.back));
    }
    void frame() override {
        if (bubbles.due()) put(Bubble, target.front, whole(-200, 199), -50 - whole(0, 399));
    }
};

static const Moves here{{"Replenish", cast<EffectImpactReplenish>}};

}  // namespace tamlings::battle
