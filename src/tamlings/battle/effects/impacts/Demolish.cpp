/*
 * play() orders the two hands, the second put once the first is gone, and hides the target under
 * the second. frame() runs beside it: it keeps the target shaking and blinking while a hand is
 * there, and flashes at each hit.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A left hand smashes the target, then a right one, and it is gone for a moment.
struct EffectImpactDemolish : Effect {
    static constexpr Kind Hand = Kind("DemolishSheet", 460, 308).frames("0-8", 3).hits(8).foot();
    Tint tint{0x7037A9}, flash{stage.front, 0xFFFFFF, 0.4};
    Shake screen, shaken{target};

    Script play() override {
        tint.blinks(0.8);
        co_await gone(put(Hand, target.outerFront, -25, 20));
        Particle& right = put(Hand, target.outerFront, 25, 20).mirror();
        co_await frames(15);
        // The target vanishes while the right hand still covers it, and fades in again after the
        // hand has gone.
        tint.alpha = target.picture.alpha = 0;
        co_await gone(right);
        co_await fade(target.picture.alpha, 0.05);
    }
    void frame() override {
        if (!particles.empty()) {
            shaken.startNow(5);
            tint.blink();
        }
        onHit([&] {
            flash.alpha = 0.8;
            screen.startNow(25);
        });
    }
};

static const Moves here{{"Demolish", cast<EffectImpactDemolish>}};

}  // namespace tamlings::battle
