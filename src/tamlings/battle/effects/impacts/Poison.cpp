/*
 * Four skulls are made at once and sink together along one path, and staggered fades show them in
 * turn. After they are removed, the tint lights up and is faded by its own tween.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Four skulls show themselves over the target, one after the other, and it turns green.
struct EffectImpactPoison : Effect {
    static constexpr Kind Skull = Kind("PoisonSheet", 149, 156).frames("0-3", 0).unseen().through([] {
        return std::vector{Filter::glow(0xFF000000, 6)};
    });
    static constexpr TweenHow even{.ease = Ease::Linear};
    Tint tint{0x66FF00};

    Script play() override {
        static constexpr int order[] = {0, 2, 1, 3};
        for (int i = 0; i < 4; ++i) {
            Particle& skull = put(Skull, target.outerFront, 0, -target.height);
            skull.frame = order[i];
            tween(skull, 2, {.y = -target.height / 2}, even);
            tween(skull, 0.4, {.alpha = 1}, {.ease = Ease::Linear, .delay = 0.4f * i});
            // Skull 2 fades in from 0.8 to 1.2 seconds and out from 1.2 to 1.6, just as skull 3
            // fades in.
            tween(skull, 0.4, {.alpha = 0}, {.ease = Ease::Linear, .delay = 0.4f * (i + 1)});
        }
        // The last fade starts at 1.6 and ends at 2, so nothing is cut off by the removal.
        co_await seconds(2);
        removeAll();
        tint.alpha = 0.8;
        co_await tween(tint, 0.6, {.alpha = 0}, even);
        co_await seconds(0.1);
    }
};

static const Moves here{{"Poison", cast<EffectImpactPoison>}};

}  // namespace tamlings::battle
