/*
 * One sprite glides through four random points on the target, half a second each, and the tint
 * lights up before each leg and at the end.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A sight glides over the target, from point to point.
struct EffectImpactLaserfocus : Effect {
    static constexpr Kind Sight = Kind("LaserfocusSheet", 197, 197);
    Tint tint{0xFFFFFF, 0.2};

    Script play() override {
        Particle& sight = put(Sight, target.front, target.width / 2, -target.height / 2);
        for (int i = 0; i < 4; ++i) {
            tint.alpha = 0.8;
            // x lies up to half the width to either side, y between 0 and the full height upwards.
            const float x = float(real(-0.5, 0.5)) * target.width, y = -float(real(0, 1)) * target.height;
            co_await tween(sight, 0.5, {.x = x, .y = y});
        }
        tint.alpha = 0.8;
        remove(sight);
    }
};

static const Moves here{{"Laserfocus", cast<EffectImpactLaserfocus>}};

}  // namespace tamlings::battle
