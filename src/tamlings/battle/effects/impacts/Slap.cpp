#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A hand slaps the target from the caster's side; it turns white and red.
struct EffectImpactSlap : Effect {
    static constexpr Kind Hand = Kind("SlapSheet", 248, 324).frames("0-4", 5).holds();
    static constexpr Kind Bubble = Kind("SlapBubbleSheet", 103, 104);
    Tint tint{0xFF0000}, flash{stage.front, 0xFFFFFF, 0.5};
    Shake screen{{-5, 5}, {0, 5}};

    Script play() override {
        const float middle = -target.height / 2;
        Particle& hand = put(Hand, target.front, -way * target.width / 2, middle).mirror(way > 0);
        co_await frames(21);
        flash.alpha = 0.8;
        screen.startNow(15);
        tint.blinks(1);
        tint.flicker();
        Particle& bubble = put(Bubble, target.front, 0, middle);
        tween(bubble, 0.5, {.scale = 3, .alpha = 0});
        co_await tween(hand, 0.5, {.alpha = 0});
        tint.alpha = 0;
        hand.dead = bubble.dead = true;
    }
    void frame() override { tint.flicker(); }
};

static const Moves here{{"Slap", cast<EffectImpactSlap>}};

}  // namespace tamlings::battle
