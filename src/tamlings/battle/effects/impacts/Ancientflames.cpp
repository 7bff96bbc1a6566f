/*
 * Lays three circles over the target that grow and turn until their hit raises a white flash and
 * shakes the screen.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Three circles of fire turn over the target until the screen lights up.
struct EffectImpactAncientflames : Effect {
    static constexpr Kind Circle = Kind("AncientflamesSheet", 508, 509)
                                       .frames("0-2", 0)
                                       .fadesIn(0.1)
                                       .fadesOut(0.1, 39)
                                       .hits()
                                       .moves([](Particle& p) {
                                           // A circle starts at 0.5 and gains 0.01 a step, so it
                                           // would need 50 steps to reach the cap of 1.
                                           p.scale(std::min(exact(p.scaleX + 0.01), 1.f));
                                           p.rotation += p.spin;
                                       });
    Tint tint{0xFF6600}, flash{stage.front, 0xFFFFFF, 0.1};
    Shake screen{{-5, 5}, {0, 5}};

    void begin() override {
        tint.blinks(0.8, 1);
        for (int i = 0; i < 3; ++i) {
            Particle& circle = put(Circle, target.front, 0, -target.height / 2).scale(0.5);
            // Each circle shows a different picture of the sheet. Spins run 5, -5, 5, so
            // neighbours turn against each other.
            circle.frame = i;
            circle.spin = i % 2 ? -5 : 5;
        }
    }
    void frame() override {
        onHit([&] {
            flash.alpha = 1;
            screen.startNow(20);
        });
    }
};

static const Moves here{{"Ancientflames", cast<EffectImpactAncientflames>}};

}  // namespace tamlings::battle
