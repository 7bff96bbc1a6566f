#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A column of lightning grows over the caster, and shrinks again.
struct EffectImpactLightningrod : Effect {
    static constexpr Kind Column = Kind("LightningrodSheet", 512, 570).frames("0-9,8-1", 3).foot();
    Tint tint{caster, 0xFFFF00};

    void begin() override {
        tint.blinks(0.8, 2, 3);
        put(Column, caster.front, 0, 50);
    }
};

static const Moves here{{"Lightningrod", cast<EffectImpactLightningrod>}};

}  // namespace tamlings::battle
