/*
 * Spawns sparklers at random sizes and angles, and renews tint and flash together with each.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Ten sparklers flare up on the target.
struct EffectImpactSparkler : Effect {
    static constexpr Kind Sparks = Kind("SparklerSheet", 265, 476).frames("0-3", 2);
    Tint tint{{0xFF6600, 0x66CCCC}, 0.2}, flash{stage.front, {0xFFFFFF, 0x000000}, 0.5};
    Spawns sparklers{10, 3};

    void frame() override {
        // Stands before the early return so that it also runs in frames without a new sparkler.
        sweep();
        if (!sparklers.due()) return;
        put(Sparks, target.outerFront, target.opaque()).scale(real(0.4, 1)).rotation = real(0, 360);
        tint.alpha = flash.alpha = 0.8;
    }
};

static const Moves here{{"Sparkler", cast<EffectImpactSparkler>}};

}  // namespace tamlings::battle
