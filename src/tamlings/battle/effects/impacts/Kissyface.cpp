/*
 * A sprite pops up over the target, rests briefly, then swells and vanishes while a red tint fades
 * out over the same second.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A kiss: the target blushes.
struct EffectImpactKissyface : Effect {
    static constexpr Kind Face = Kind("KissyfaceSprite", 190, 118).whole();
    Tint tint{0xFF0000};

    Script play() override {
        Particle& face = put(Face, target.outerFront, 0, -target.height / 2);
        tween(face, 0.4, {.scale = 0.6});
        // The tween above is not awaited: its 0.4 seconds run inside this wait, which leaves 0.1
        // at rest.
        co_await seconds(0.5);
        tint.alpha = 0.6;
        tween(tint, 1, {.alpha = 0}, {.ease = Ease::Linear});
        co_await tween(face, 1, {.scale = 1.7, .alpha = 0}, {.ease = Ease::Linear});
        remove(face);
    }
};

static const Moves here{{"Kissyface", cast<EffectImpactKissyface>}};

}  // namespace tamlings::battle
