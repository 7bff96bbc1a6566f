/*
 * Shows a single swelling mark on the target, while a red tint and a white flash begin strong.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A sting swells on the target, and fades.
struct EffectImpactSting : Effect {
    static constexpr Kind Mark = Kind("StingSheet", 199, 199).grows(0.1).fadesOut(0.04, 0);
    Tint tint{0xFF0000, 0.025}, flash{stage.front, 0xFFFFFF, 0.05};

    void begin() override {
        tint.alpha = 1;
        flash.alpha = 0.8;
        // Starts at a tenth of full size, so that there is room to swell.
        put(Mark, target.outerFront, 0, -target.height / 2).scale(0.1);
    }
};

static const Moves here{{"Sting", cast<EffectImpactSting>}};

}  // namespace tamlings::battle
