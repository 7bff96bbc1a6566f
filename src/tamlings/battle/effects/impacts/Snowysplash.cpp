/*
 * Spawns 30 groups of four flakes above the target, and sets the tint again at their hits.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Snow falls before and behind the target; it shines where the flakes melt.
struct EffectImpactSnowysplash : Effect {
    static constexpr Kind Flake = Kind().fadesIn(0.2).fadesOut(0.1, 35).falls().hits();
    Tint tint{0xFFFFFF, 0.1};
    Spawns snow{30, 2};

    void frame() override {
        if (snow.due())
            for (int i = 0; i < 4; ++i) {
                // Odd i goes in front and even i behind, so each group is split two and two.
                Particle& p = put(Flake, i % 2 ? target.outerFront : target.outerBack, whole(-100, 99),
                                  -target.height - 100);
                // The kind has no sheet; this circle is the flake's picture.
                p.add(make<Shape>())->fill(0xFFFFFFFF).circle(0, 0, float(whole(2, 4)));
                p.vy = 5;
                p.wave = 3;
                // Random phases keep the flakes from swaying in step.
                p.phase = real(0, 5);
            }
        onHit([&] { tint.alpha = 0.8; });
    }
};

static const Moves here{{"Snowysplash", cast<EffectImpactSnowysplash>}};

}  // namespace tamlings::battle
