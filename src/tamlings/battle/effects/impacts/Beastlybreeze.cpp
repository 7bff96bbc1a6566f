/*
 * Puts one breeze at the target's feet, and its hit starts the flash and the shakes of screen and
 * target.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A breeze as wide as the stage rushes over the target.
struct EffectImpactBeastlybreeze : Effect {
    static constexpr Kind Breeze = Kind("BeastlybreezeSheet", 829, 372).frames("0-10", 3).hits(6).foot();
    Tint tint{0x00CCFF}, flash{stage.front, 0x00CCFF, 0.4};
    Shake screen, shaken{target};

    void begin() override {
        tint.blinks(0.8);
        put(Breeze, stage.front, target.feet()).mirror(way < 0);
    }
    void frame() override {
        // The shake serves as the clock for the blinking: twenty frames after the hit, both stop
        // together.
        if (shaken.left) tint.blink();
        onHit([&] {
            shaken.start(20);
            screen.start(15);
            flash.alpha = 0.9;
        });
    }
};

static const Moves here{{"Beastlybreeze", cast<EffectImpactBeastlybreeze>}};

}  // namespace tamlings::battle
