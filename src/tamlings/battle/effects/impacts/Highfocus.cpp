/*
 * One script runs from start to end on the caster's front layer, waiting for the light to vanish
 * before the ball appears. The ball stays while the shockwave plays over it, and its removal is
 * hidden by the flash.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Light gathers over the caster, becomes a ball, and bursts.
struct EffectImpactHighfocus : Effect {
    static constexpr Kind Light = Kind("HighfocusLightSheet", 495, 508).frames("0-7", 3).lives(22);
    static constexpr Kind Ball = Kind("HighfocusBallSheet", 191, 188).frames("0-2", 3).holds();
    static constexpr Kind Shockwave = Kind("HighfocusShockwaveSheet", 623, 622).frames("0-3", 2).lives(7);
    Tint flash{stage.front, 0xFFFFFF, 0.1};

    Script play() override {
        const float middle = -caster.height / 2;
        co_await frames(1);
        co_await gone(put(Light, caster.front, 0, middle));
        Particle& ball = put(Ball, caster.front, 0, middle);
        co_await frames(7);
        co_await gone(put(Shockwave, caster.front, 0, middle));
        // The ball's pictures hold at the end, so it has to be taken away by hand.
        remove(ball);
        flash.alpha = 0.8;
        co_await frames(9);
    }
};

static const Moves here{{"Highfocus", cast<EffectImpactHighfocus>}};

}  // namespace tamlings::battle
