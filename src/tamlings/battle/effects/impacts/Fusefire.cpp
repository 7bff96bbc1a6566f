/*
 * Each time fires comes due, a flame is put at the target's feet and both overlays go back to
 * alpha 0.8.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Fire flares up all round the target's feet.
struct EffectImpactFusefire : Effect {
    static constexpr Kind Fire = Kind("FusefireSheet", 265, 238).frames("0-3", 2).foot();
    Tint tint{0xFF6600, 0.2}, flash{stage.front, 0xFFFFFF, 0.5};
    Spawns fires{10, 3};

    void frame() override {
        // Must stay ahead of the early return, so that flames are swept on frames with no new one.
        sweep();
        if (!fires.due()) return;
        atFeet(Fire, 100, 20);
        tint.alpha = flash.alpha = 0.8;
    }
};

static const Moves here{{"Fusefire", cast<EffectImpactFusefire>}};

}  // namespace tamlings::battle
