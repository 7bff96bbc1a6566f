#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A head swoops onto the target, swells and is gone.
struct EffectImpactHeadbutt : Effect {
    static constexpr Kind Head = Kind("HeadbuttSheet2", 226, 196).leftEnd();
    Tint tint{0xFF0000};
    Shake shaken{target, {-2, 2}, {-2, 2}};

    Script play() override {
        const bool left = target.isPlayer;
        Particle& head = put(Head, left ? target.outerBack : target.outerFront, left ? 170 : -170,
                             -target.height / 2 - 60 * (left ? 1 : -1));
        head.mirror(!left).rotation = left ? -10 : -30;
        co_await tween(head, 0.2, {.x = 0, .y = -target.height / 2}, {.ease = Ease::SineIn});
        shaken.start(20);
        tint.alpha = 0.8;
        tween(tint, 0.5, {.alpha = 0}, {.ease = Ease::SineIn});
        co_await tween(head, 0.5, {.scaleX = left ? 1.5f : -1.5f, .scaleY = 1.5, .alpha = 0},
                       {.ease = Ease::Linear});
        remove(head);
    }
};

static const Moves here{{"Headbutt", cast<EffectImpactHeadbutt>, {.soundFrom = 200}}};

}  // namespace tamlings::battle
