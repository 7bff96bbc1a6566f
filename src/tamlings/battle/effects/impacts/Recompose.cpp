#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// The caster puts itself together in a whirl of green light.
struct EffectImpactRecompose : Effect {
    static constexpr Kind Whirl = Kind("RecomposeSheet", 240, 173).frames("0-8,8-0", 2).foot();
    Tint tint{caster, 0x00FF00};

    Script play() override {
        put(Whirl, caster.outerFront, 0, 50);
        for (int i = 1; i <= 37; ++i) {
            co_await frames(1);
            tint.alpha = std::clamp(i < 18 ? 0.05f * i : 0.8f - 0.05f * (i - 17), 0.f, 0.8f);
        }
    }
};

static const Moves here{{"Recompose", cast<EffectImpactRecompose>}};

}  // namespace tamlings::battle
