/*
 * Spawns heads at random places and sizes, and answers their hits with shakes, tint and flash.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Ten heads rise round the target, and snap at it.
struct EffectImpactSnappingheads : Effect {
    // Pictures 0 to 10 and back from 9 to 1 make 20 steps; the hit at step 10 is the turning
    // point.
    static constexpr Kind Head = Kind("SnappingheadsSheet", 398, 380).frames("0-10,9-1", 3).hits(10).foot();
    Tint tint{0xFF0000, 0.05}, flash{stage.front, 0xFFFFFF, 0.3};
    Shake screen{{-5, 5}, {0, 5}}, shaken{target, {-3, 1}, {-3, 2}};
    Spawns heads{10, 3};

    void frame() override {
        onHit([&] {
            screen.startNow(15);
            shaken.startNow(30);
            tint.alpha = flash.alpha = 0.8;
        });
        if (heads.due()) {
            const double x = real(-200, 200), y = real(-25, 125);
            // Heads right of the target are mirrored.
            put(Head, target.around(y), x, y).scale(real(0.3, 0.9)).mirror(x > 0);
        }
    }
};

static const Moves here{{"Snappingheads", cast<EffectImpactSnappingheads>}};

}  // namespace tamlings::battle
