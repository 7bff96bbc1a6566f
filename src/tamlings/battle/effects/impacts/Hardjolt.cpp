/*
 * The tint is set to blink at the start, and frame calls blink for each particle it sweeps. Each
 * due spark lights the flash.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Sparks burst at the target's middle while it blinks.
struct EffectImpactHardjolt : Effect {
    static constexpr Kind Spark = Kind("HardjoltSparkSheet", 333, 287).frames("0-4", 2);
    Tint tint{0xFFFFFF}, flash{stage.front, 0xFFFFFF, 0.5};
    Spawns sparks{5, 3};

    void begin() override { tint.blinks(0.8); }
    void frame() override {
        sweep([&](Particle&) { tint.blink(); });
        if (sparks.due()) {
            Particle& spark = put(Spark, stage.front, target.middle());
            // The random signs here and on scaleY mirror the picture, so one sheet gives varied
            // sparks.
            spark.scaleX = real(0.75, 1) * sign();
            spark.scaleY = sign();
            spark.rotation = real(0, 360);
            flash.alpha = 0.8;
        }
    }
};

static const Moves here{{"Hardjolt", cast<EffectImpactHardjolt>}};

}  // namespace tamlings::battle
