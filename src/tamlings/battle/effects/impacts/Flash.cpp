#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// The screen and the target turn white, and come back.
struct EffectImpactFlash : Effect {
    Tint tint{0xFFFFFF}, flash{stage.front, 0xFFFFFF};

    Script play() override {
        tint.alpha = flash.alpha = 1;
        tween(tint, 1, {.alpha = 0}, {.ease = Ease::Linear});
        tween(flash, 0.6, {.alpha = 0}, {.ease = Ease::Linear});
        co_await seconds(1.1);
    }
};

static const Moves here{{"Flash", cast<EffectImpactFlash>, {.pictures = false}}};

}  // namespace tamlings::battle
