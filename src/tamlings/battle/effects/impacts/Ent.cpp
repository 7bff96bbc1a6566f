/*
 * Waits for the caster's lunge to end, then starts both shakes and a counter of debris. From there
 * frame() does the rest: it flickers the tint while the target shakes, and throws a piece a frame.
 */
#include "tamlings/battle/effects/impacts/Jolt.h"
#include "tamlings/battle/effects/impacts/Leaf.h"

namespace tamlings::battle {

// The caster springs at the target, and knocks rocks and leaves out of the ground.
struct EffectImpactEnt : Effect {
    static constexpr Kind Leaf = Kind("EntLeafSheet", 82, 31).oneOf("0-6").moves(flutter);
    static constexpr Kind Rock = Kind("EntRockSheet", 63, 92).oneOf("0-5").moves(fallAway);
    Tint tint{0xFF0000, 0.1};
    Shake screen{{-5, 5}, {0, 5}}, shaken{target, {-3, 1}, {-3, 2}};
    Spawns debris{0, 1};

    Script play() override {
        co_await lunge();
        screen.start(15);
        shaken.start(30);
        debris.start(10);
    }
    void frame() override {
        sweep();
        // A new random strength each frame, so the red flickers and does not simply fade.
        if (shaken.left) tint.alpha = real(0, 0.8);
        if (debris.due()) {
            // Odd counts give leaves and even ones rocks, so ten pieces make five of each. Leaves
            // may start faster upwards but not as fast as rocks, and are pulled down less, 0.7
            // against 1.
            const bool leaf = debris.left % 2;
            Particle& p =
                put(leaf ? Leaf : Rock, stage.front, target.x + real(-50, 51), target.y + real(-50, 51));
            p.fling(real(-5, 6), real(leaf ? -15 : -20, -10), leaf ? 0.7 : 1, real(-5, 6));
            p.phase = real(0, 3);
        }
    }
};

static const Moves here{{"Ent", cast<EffectImpactEnt>, {.onSelf = cast<Jolt>}}};

}  // namespace tamlings::battle
