/*
 * Spawns three jets at random places across the target, and renews flash, tint and shake at their
 * hits.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Three jets of water rise at the target's feet.
struct EffectImpactSpray : Effect {
    // Step 4 is the middle of the nine, so the hit comes when the jet is half played.
    static constexpr Kind Jet = Kind("SprayWaterSheet", 450, 277).frames("0-8", 3).hits(4).foot();
    Tint tint{0x64C7DE, 0.05}, flash{stage.front, 0xFFFFFF, 0.5};
    Shake shaken{target, {-3, 1}, {-3, 2}};
    Spawns jets{3, 3};

    void frame() override {
        onHit([&] {
            flash.alpha = tint.alpha = 0.8;
            shaken.startNow(20);
        });
        if (jets.due()) put(Jet, target.front, real(-50, 50));
    }
};

static const Moves here{{"Spray", cast<EffectImpactSpray>}};

}  // namespace tamlings::battle
