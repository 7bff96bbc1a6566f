/*
 * Plays a flame at the target, whose hit releases a rising skull. frame tells the two apart: the
 * flame brings the skull, and the skull drives the blinking.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A skull rises out of a flame at the target's feet.
struct EffectImpactTaintedflame : Effect {
    static constexpr Kind Flame = Kind("TaintedflameSheet", 624, 178).frames("0-10", 3).hits(5).foot();
    static constexpr Kind Skull =
        Kind("TaintedflameSkullSheet", 188, 335).fadesIn(0.1).moves([](Particle& p) {
            p.y -= 15;
            p.sway(3, 0.5);
            // From y = 0 at 15 a step, -300 is passed on the 21st step, where the fading begins.
            if (p.y < -300) p.fade(0.1);
        });
    Tint tint{0xFF0000};

    void begin() override {
        tint.blinks(0.8);
        put(Flame, target.front);
    }
    void frame() override {
        sweep([&](Particle& p) {
            if (p.is(Skull)) tint.blink();
            if (p.hit) put(Skull, target.front);
        });
    }
};

static const Moves here{{"Taintedflame", cast<EffectImpactTaintedflame>}};

}  // namespace tamlings::battle
