/*
 * Sends small signs weaving through the target, some in front of it and some behind, and renews
 * the tint at their hits.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Twenty small signs drift through the target.
struct EffectImpactSweetlullaby : Effect {
    static constexpr Kind Sign =
        Kind("SweetlullabySheet", 51, 91).oneOf("0-6").fadesIn(0.2).moves([](Particle& p) {
            // The phase grows by 0.2 a step, so one wave takes about 31 steps and 126 units of
            // travel.
            p.y += 3 * std::sin(p.phase);
            p.phase += 0.2;
            p.x += 4;
            p.passes(0);
        });
    Tint tint{0x00CCFF, 0.1};
    Spawns signs{20, 3};

    void frame() override {
        onHit([&] { tint.alpha = 0.6; });
        if (signs.due())
            put(Sign, coin() ? target.front : target.back, -target.width / 2, -real(0, target.height))
                .scale(real(0.3, 0.8));
    }
};

static const Moves here{{"Sweetlullaby", cast<EffectImpactSweetlullaby>}};

}  // namespace tamlings::battle
