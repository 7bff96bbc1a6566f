/*
 * Sends gusts from left to right past the target, before or behind it at random, while a script
 * keeps the time.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Light gusts stream across the target for two seconds.
struct EffectImpactBreeze : Effect {
    // 41 frames at 10 each carry a gust 410 to the right, from x -200 to about 210.
    static constexpr Kind Gust =
        Kind("WindgustSprites", 87, 100).frames("0-7", 2, 1).loops().lives(41).moves([](Particle& p) {
            p.x += 10;
        });
    // -1 sets no count; play() ends the stream by putting left to 0.
    Spawns gusts{-1, 5, 2};

    Script play() override {
        co_await seconds(2);
        gusts.left = 0;
    }
    void frame() override {
        if (gusts.due()) {
            Particle& gust =
                put(Gust, coin() ? target.outerFront : target.outerBack, -200, -real(0, target.height));
            gust.frame = whole(0, 7);
            gust.alpha = 0.7;
        }
    }
};

static const Moves here{{"Breeze", cast<EffectImpactBreeze>}};

}  // namespace tamlings::battle
