/*
 * play() grows the caster, hangs sign and heart on it, waits for quiet and shrinks it back. The
 * sign's hits repeat the flash and shake the screen.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// The caster swells; a sign pulses beside it, and its heart beats in the middle of that.
struct EffectImpactPulse : Effect {
    static constexpr Kind Sign =
        Kind("PulseTattooSheet", 557, 433).frames("0-1", 3).loops().foot().fadesOut(0.3, 50).hits();
    // Without hits of its own, the heart beats but sets off no flash.
    static constexpr Kind Heart =
        Kind("PulseChestSheet", 515, 319).frames("0-4", 3).loops().fadesOut(0.3, 56);
    Tint flash{stage.front, 0xFFFFFF, 0.3};
    Shake screen;

    Script play() override {
        // Keeps the sign of the rest scale: -0.6 grows to -1, where a plain 1 would turn the
        // caster round.
        const float full = std::copysign(1.f, caster.restX);
        co_await tween(caster, 0.4, {.scaleX = full, .scaleY = 1}, {.ease = Ease::SineOut});
        flash.alpha = 1;
        put(Sign, caster.front, 213 * caster.looks, -226).mirror(caster.looks > 0);
        put(Heart, caster.front, 154 * caster.looks, -365).mirror(caster.looks > 0);
        co_await until([this] { return quiet(); });
        co_await tween(caster, 0.4, {.scaleX = caster.restX, .scaleY = caster.restY}, {.ease = Ease::SineIn});
    }
    void frame() override {
        onHit([&] {
            flash.alpha = 1;
            screen.start(25);
        });
    }
};

static const Moves here{{"Pulse", cast<EffectImpactPulse>}};

}  // namespace tamlings::battle
