/*
 * Sends four balls to the middle of the target at once, and saves the flash, the shake and the
 * shockwave for the last of them.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Four balls of flame close in on the target from all sides.
struct EffectImpactFlameball : Effect {
    static constexpr Kind Ball = Kind("FlameballSheet", 140, 399)
                                     .frames("0-4", 2, 3)
                                     .loops()
                                     .foot(0, 60)
                                     .fadesIn(0.1)
                                     .flies(15)
                                     .through([] { return std::vector{Filter::glow(0xFFFFFFFF, 6)}; });
    static constexpr Kind Shockwave = Kind("FlameballShockwaveSheet", 281, 282).frames("0-2", 3);
    Tint tint{{0xFFFFFF, 0x000000}}, flash{stage.front, {0xFFFFFF, 0x000000}, 0.1};
    Shake screen{{-5, 5}, {0, 5}};

    void begin() override {
        tint.blinks(0.8, 2, 3);
        // Up is negative in the target's layer, so this is half its height above its point.
        const float middle = -target.height / 2;
        // All four start 300 from the middle and share one speed, so they close in together.
        for (const Point from : {Point{0, -300}, Point{0, 300}, Point{-300, 0}, Point{300, 0}}) {
            put(Ball, target.front, from.x, middle + from.y).stopAt({0, middle});
        }
    }
    void frame() override {
        onHit([&] {
            // While other balls are still in particles, a hit does nothing; the last one finds
            // itself alone, so the shockwave comes once.
            if (particles.size() > 1) return;
            flash.alpha = 1;
            screen.startNow(15);
            put(Shockwave, target.front, 0, -target.height / 2);
        });
    }
};

static const Moves here{{"Flameball", cast<EffectImpactFlameball>}};

}  // namespace tamlings::battle
