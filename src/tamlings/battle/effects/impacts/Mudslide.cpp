/*
 * Puddles are laid out once at the start, and then bubbles drop at intervals, each hit giving a
 * flash, a shake and a splat. The places are counted from the target, as the particles go into its
 * own layers.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Mud churns round the target's feet, and bubbles of it drop from above.
struct EffectImpactMudslide : Effect {
    static constexpr Kind Puddle =
        Kind("MudslideSplashSheet", 211, 40).frames("0-3", 3).loops().fadesIn(0.2).fadesOut(0.2, 45);
    static constexpr Kind Bubble = Kind("MudslideBubbleSheet", 114, 110).drops();
    static constexpr Kind Splat = Kind("MudslideBubbleSheet", 114, 110).frames("0-3", 2, 1);
    Tint flash{stage.front, {0xA4783A, 0x422D15}, 0.4};
    Shake screen;
    Spawns bubbles{10, 2};

    void begin() override {
        // Seven puddles, from -175 to 125.
        for (int x = -175; x <= 125; x += 50) {
            const double y = real(-5, 5);
            // A puddle slightly higher up is farther away, so it goes behind the target.
            put(Puddle, y < 0 ? target.back : target.front, x, y);
        }
    }
    void frame() override {
        onHit([&](Particle& p) {
            flash.alpha = 0.8;
            screen.start(20);
            // Only x is taken from the bubble, so the splat's height does not depend on where it
            // was hit.
            put(Splat, target.front, p.x);
        });
        // Starts 100 above the target's top, which is at minus its height.
        if (bubbles.due()) put(Bubble, target.front, real(-100, 100), -target.height - 100).fling(0, 3);
    }
};

static const Moves here{{"Mudslide", cast<EffectImpactMudslide>}};

}  // namespace tamlings::battle
