/*
 * Lights fifteen flames at once and lets two lights swing up and down while they burn. Both lights
 * run through pulse(), which looks at the remaining flames, and play() ends when flames and lights
 * are all out.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Flames flicker at the target's feet, in a light that comes and goes.
struct EffectImpactWickedflames : Effect {
    static constexpr Kind Flame =
        Kind("WickedflamesSheet", 195, 130).frames("0-2,1", 2).loops().moves([](Particle& p) {
            if (p.age >= 50 && p.age % 2 == 0) p.fade(0.1);
        });
    Tint tint{0xFFFFFF}, glow{stage.front, {0xFF0000, 0x530EFF}};
    bool tintRises = true, glowRises = true;

    void pulse(Tint& light, bool& rises, float top) {
        // A falling light stops at 0 here.
        if (rises || light.alpha > 0) light.alpha = exact(light.alpha + (rises ? 0.1 : -0.1));
        if (rises)
            rises = light.alpha <= top;
        else
            rises = light.alpha < 0.4f && !particles.empty();
    }
    Script play() override {
        // Random first pictures keep the flames from flickering in step.
        for (int i = 0; i < 15; ++i)
            put(Flame, target.front, whole(-75, 64), whole(-5, 4)).mirror(coin()).frame = whole(0, 2);
        co_await until([this] { return particles.empty() && tint.alpha <= 0 && glow.alpha <= 0; });
    }
    void frame() override {
        pulse(glow, glowRises, 0.6);
        pulse(tint, tintRises, 0.8);
    }
};

static const Moves here{{"Wickedflames", cast<EffectImpactWickedflames>}};

}  // namespace tamlings::battle
