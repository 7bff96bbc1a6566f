/*
 * Runs one long attack animation, whose hits light the tint and whose end sets off the finale: a
 * flash, a shake and ten splats.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Claws rage over the target, and leave it spattered with blood.
struct EffectImpactFerocity : Effect {
    static constexpr Kind Attack = Kind("FerocitySheet", 439, 342).frames("0-5,6*20,7-10", 1).hits("2,6,30");
    static constexpr Kind Splat = Kind("SplatSheet", 42, 38).oneOf("0-5").fadesOut(0.2, 29);
    Tint tint{0xFFFFFF, 0.1}, flash{stage.front, 0xFFFFFF, 0.05};
    Shake screen{{-5, 5}, {0, 5}};

    void begin() override { put(Attack, target.outerFront, 0, -target.height / 2); }
    void frame() override {
        sweep([&](Particle& p) {
            if (p.hit) tint.alpha = 0.8;
            // Splats die too, so the kind is checked; otherwise they would set off the finale
            // again.
            if (!p.dead || !p.is(Attack)) return;
            // A quarter of the tint's first value, 0.1, so the last tint lingers.
            tint.fades = 0.025;
            tint.alpha = flash.alpha = 1;
            screen.start(30);
            for (int i = 0; i < 10; ++i)
                put(Splat, target.masked, target.opaque()).scale(real(0.6, 1)).rotation = whole(0, 359);
        });
    }
};

static const Moves here{{"Ferocity", cast<EffectImpactFerocity>}};

}  // namespace tamlings::battle
