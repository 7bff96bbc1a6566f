/*
 * Sends three wings across the target, steep at first and then level, and tints it as they pass.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Three wings swoop down across the target.
struct EffectImpactSwoop : Effect {
    static constexpr Kind Wing = Kind("SwoopWingSheet", 88, 41).fadesIn(0.2).moves([](Particle& p) {
        p.x += 30;
        // Closes a fifth of the remaining height each step: 200 above the goal becomes 160, then
        // 128.
        p.y -= (p.y - p.goal.y) / 5;
        p.passes(0);
    });
    Tint tint{0xFFFFFF, 0.1};
    Spawns wings{3, 11};

    void frame() override {
        if (wings.due()) put(Wing, target.front, -300, -target.height / 2 - 200).goal.y = -target.height / 2;
        onHit([&] { tint.alpha = 0.6; });
    }
};

static const Moves here{{"Swoop", cast<EffectImpactSwoop>}};

}  // namespace tamlings::battle
