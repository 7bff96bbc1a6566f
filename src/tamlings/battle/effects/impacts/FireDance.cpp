/*
 * Keeps one flame on the target, turned by its own animation, while a spawner stamps fading
 * footprints round it.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A flame dances round the target and leaves the marks of its feet.
struct EffectImpactFireDance : Effect {
    static constexpr Kind Fire = Kind("FireDanceSheet", 257, 280)
                                     .whole()
                                     .frames("0-4", 1)
                                     .loops()
                                     .foot()
                                     .lives(61)
                                     .moves([](Particle& p) { p.y -= 2; });
    static constexpr Kind Foot = Kind("FireDanceFootSheet", 36, 39).lives(31).moves([](Particle& p) {
        // Falls evenly as the life runs out: 0.5 at age 16, 0 at age 31.
        p.alpha = float(31 - p.age) / 30;
    });
    Tint tint{{0xDD0000, 0x9938FF}};
    Spawns feet{7, 8, 5};

    void begin() override { put(Fire, target.outerFront); }
    void frame() override {
        if (feet.due()) {
            // About one foot in three lights the tint.
            if (!whole(0, 2)) tint.alpha = 0.5;
            put(Foot, target.outerFront, whole(-75, 80), whole(-100, -26)).under().rotation = whole(0, 359);
        }
        tint.fade(0.15);
        sweep([&](Particle& p) {
            // mirror() runs first, so around() gets the new sign of scaleX and picks the layer for
            // the turned flame. This counts on frame 0 lasting one update; over two, the flame
            // would turn back again.
            if (p.is(Fire) && p.frame == 0) target.around(p.mirror().scaleX).add(Ref(&p));
        });
    }
};

static const Moves here{{"FireDance", cast<EffectImpactFireDance>}};

}  // namespace tamlings::battle
