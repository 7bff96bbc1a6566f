#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Sparks dance round the target's feet, in from both sides and out again.
struct EffectImpactLightningdance : Effect {
    static constexpr Kind Spark = Kind("LightningdanceSparkSheet", 333, 287).frames("0-4", 2);
    Tint tint{0xFFFF00}, flash{stage.front, 0xFFFFFF, 0.5};
    Spawns sparks{18, 3};

    void begin() override { tint.blinks(0.8); }
    void frame() override {
        sweep();
        if (!sparks.due()) return;
        const int done = 17 - sparks.left, far = 100 - 25 * (done / 2);
        put(Spark, stage.front, target.x + (done % 2 ? far : -far), target.y - 25).scale(0.25);
        tint.blink();
        flash.alpha = 0.8;
    }
};

static const Moves here{{"Lightningdance", cast<EffectImpactLightningdance>}};

}  // namespace tamlings::battle
