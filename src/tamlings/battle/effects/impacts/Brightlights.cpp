/*
 * Plays two lights in turn as one script, the second waiting until the first is gone, then flashes
 * the stage.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A small light pulses on the target, then a large one bursts.
struct EffectImpactBrightlights : Effect {
    static constexpr Kind Small = Kind("BrightlightsLightSmallSheet", 228, 223).frames("0,1-2*2,1", 3);
    static constexpr Kind Large = Kind("BrightlightsLightLargeSheet", 555, 558).frames("0-2", 3);
    Tint flash{stage.front, 0xFFFFFF, 0.1};

    Script play() override {
        for (const Kind* light : {&Small, &Large}) {
            co_await frames(1);
            co_await gone(put(*light, target.front, 0, -target.height / 2));
        }
        co_await frames(1);
        flash.alpha = 0.8;
        // Keeps the script going so that the flash has time to be seen before it ends.
        co_await frames(9);
    }
};

static const Moves here{{"Brightlights", cast<EffectImpactBrightlights>}};

}  // namespace tamlings::battle
