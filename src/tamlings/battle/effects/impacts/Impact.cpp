/*
 * Uses no pictures: it squeezes and moves the target itself. Each of the four blows lets the shape
 * spring back while the target bounces to one side, and a fifth brings it home.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// The target is knocked to and fro.
struct EffectImpactImpact : Effect {
    Blow blow{0xFF0000};

    Script play() override {
        for (int i = 0; i < 4; ++i) {
            blow.strike({.colour = 0.8, .light = 0.8, .screen = 15, .target = 0});
            target.scaleX = 0.6f * target.restX;
            target.scaleY = 1.4f * target.restY;
            tween(target, 0.25, {.scaleX = target.restX, .scaleY = target.restY});
            // Measured from homeX, so the pushes don't add up; they go right, left, right, left.
            co_await tween(target, 0.25, {.x = target.homeX + whole(50, 74) * (i % 2 ? -1 : 1)},
                           {.ease = Ease::BounceOut});
        }
        blow.strike({.colour = 0.8, .light = 0.8, .screen = 15, .target = 0});
        co_await tween(target, 0.1, {.x = target.homeX});
    }
};

static const Moves here{{"Impact", cast<EffectImpactImpact>, {.pictures = false}}};

}  // namespace tamlings::battle
