/*
 * A timer sends bubbles in, each to its own point on the target. Every hit renews both shakes and
 * the flash, turns the tint over and puts a splash.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Bubbles dart into the target from all around, and it turns white and back with each.
struct EffectImpactRiptide : Effect {
    static constexpr Kind Bubble = Kind("RiptideSheet", 110, 114).flies(50);
    static constexpr Kind Splash = Kind("RiptideSheet", 110, 114).frames("0-3", 3);
    Tint tint{{0xFFFFFF, 0x327C83}}, flash{stage.front, {0x66CCCC, 0x000000}, 0.5};
    Shake screen{{-5, 5}, {0, 5}}, shaken{target};
    Spawns bubbles{25, 3};

    void begin() override { tint.blinks(0.6); }
    void frame() override {
        onHit([&](Particle& p) {
            shaken.startNow(20);
            screen.startNow(15);
            flash.alpha = 0.8;
            tint.blink();
            // The splash takes the bubble's place and scale, so one seems to turn into the other.
            put(Splash, target.front, p.at()).scale(p.scaleX);
        });
        if (bubbles.due())
            put(Bubble, target.front, real(0, 400) * sign(), real(-300, 300) - target.height / 2)
                .scale(real(0.7, 1.2))
                .stopAt(target.opaque());
    }
};

static const Moves here{{"Riptide", cast<EffectImpactRiptide>}};

}  // namespace tamlings::battle
