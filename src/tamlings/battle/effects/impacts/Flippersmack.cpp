/*
 * Swings one sheet at the target, and on its hit lights the stage, shakes the screen and releases
 * a bubble from the target's middle.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A large flipper smacks the target, and a bubble comes out of it.
struct EffectImpactFlippersmack : Effect {
    static constexpr Kind Flipper = Kind("FlippersmackSheet", 383, 348).frames("0-5", 3).hits(5);
    static constexpr Kind Bubble = Kind("FlippersmackBubbleSheet", 106, 117).grows(0.2).fadesOut(0.05, 0);
    Tint tint{0x81C8C0, 0.1}, flash{stage.front, 0xFFFFFF, 0.5};
    Shake screen{{-10, 10}, {0, 10}};

    void begin() override { put(Flipper, target.front, -100 * way, -target.height / 2).mirror(way > 0); }
    void frame() override {
        onHit([&] {
            tint.alpha = flash.alpha = 0.8;
            screen.start(16);
            // The bubble's update() is called here by hand, so it has already taken a step by the
            // time this hit has been handled.
            put(Bubble, target.front, 0, -target.height / 2).update();
        });
    }
};

static const Moves here{{"Flippersmack", cast<EffectImpactFlippersmack>}};

}  // namespace tamlings::battle
