/*
 * Sets off the fire, flash and shake at once, and lets the tint darken until the fire has gone.
 */
#include "tamlings/battle/effects/impacts/Jolt.h"

namespace tamlings::battle {

// The caster breathes fire at the target, which turns black.
struct EffectImpactEngulf : Effect {
    static constexpr Kind Fire = Kind("EngulfFireSheet", 428, 201).frames("0-9", 3).corner(0, -201);
    // The negative fade makes the tint grow stronger instead of weaker.
    Tint tint{0x000000, -0.05}, flash{stage.front, 0xFFFFFF, 0.4};
    Shake shaken{target};

    void begin() override {
        put(Fire, stage.front, caster.x, caster.y - 0.4 * caster.height).scaleX = 1.5f * way;
        tint.alpha = 0.05;
        flash.alpha = 1;
        shaken.start(30);
    }
    void frame() override {
        sweep();
        // Turns the fade round when no particles are left, so the target clears again.
        if (particles.empty()) tint.fades = 0.05;
    }
};

static const Moves here{{"Engulf", cast<EffectImpactEngulf>, {.onSelf = cast<Jolt>}}};

}  // namespace tamlings::battle
