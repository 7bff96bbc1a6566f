/*
 * The jet flies at the target's middle, and play waits until it is gone before it puts four
 * splashes, pushes the target by 100 along way and lets it return.
 */
#include "tamlings/battle/effects/impacts/Jolt.h"

namespace tamlings::battle {

// A jet of water pushes the target back.
struct EffectImpactGush : Effect {
    static constexpr Kind Jet = Kind("GushSheet", 376, 155).frames("0-2", 2, 3).loops().rightEnd().flies(45);
    static constexpr Kind Splash = Kind("GushExplosionSheet", 340, 340).frames("0-4", 3).falls();
    Tint tint{0xFFFFFF, 0.05};

    Script play() override {
        const Point to = target.middle();
        Particle& jet = put(Jet, stage.front, caster.middle()).aim(to);
        jet.scaleY = way;
        co_await gone(jet);
        for (int i = 0; i < 4; ++i)
            put(Splash, stage.front, target.x + real(-50, 50), target.middle().y)
                .fling(real(-25, 25), real(-25, 25), 0);
        tint.alpha = 1;
        co_await tween(target, 0.1, {.x = target.x + 100 * way});
        // Goes to homeX instead of undoing the 100, so the target ends at home even if it began
        // elsewhere.
        co_await tween(target, 0.5, {.x = target.homeX});
    }
};

static const Moves here{{"Gush", cast<EffectImpactGush>, {.onSelf = cast<LongJolt>}}};

}  // namespace tamlings::battle
