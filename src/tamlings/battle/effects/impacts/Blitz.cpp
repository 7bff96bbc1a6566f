/*
 * Puts sparks at random sizes and turns on the target and raises the tint with each, so its glow
 * keeps being renewed until the sparks run out.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Thirteen sparks flicker all over the target.
struct EffectImpactBlitz : Effect {
    static constexpr Kind Spark = Kind("BlitzSheet", 97, 99).frames("0-2", 3);
    Tint tint{0xFFFFFF, 0.1};
    Spawns sparks{13, 3};

    void frame() override {
        if (sparks.due()) {
            put(Spark, target.front, target.opaque()).scale(real(0.8, 1.4)).rotation = whole(0, 89);
            tint.alpha = 0.4;
        }
    }
};

static const Moves here{{"Blitz", cast<EffectImpactBlitz>}};

}  // namespace tamlings::battle
