/*
 * Puffs are made in pairs above random points of the target and fall through it, and their hits
 * light the tint. Two things drive a puff at once: its own moves change its place and alpha by
 * age, while a tween makes it swell and shrink.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Puffs of mist sink through the target, breathing.
struct EffectImpactMenacingmist : Effect {
    static constexpr Kind Puff = Kind("MenacingmistSheet", 90, 90).unseen().hits().moves([](Particle& p) {
        p.fall();
        // Alpha climbs to 0.8 at age 8, stays there up to age 28, and then falls.
        if (p.age <= 8) p.alpha = 0.1f * p.age;
        if (p.age > 28) p.fade(0.2);
    });
    // Copies of Puff with another sheet, so a change to its moves reaches the dark puffs too.
    static constexpr Kind Puffs[] = {Puff, Kind(Puff).of("Menacingmist2Sheet")};
    static constexpr Kind DarkPuffs[] = {Kind(Puff).of("DarkMenacingmistSheet1"),
                                         Kind(Puff).of("DarkMenacingmistSheet2")};
    Tint tint{{0xFFFFFF, 0x000000}, 0.05};
    Spawns pairs{25, 2};

    void frame() override {
        // This must stay above the early return, or hits would be missed in updates without a new
        // pair.
        onHit([&] { tint.alpha = 0.8; });
        if (!pairs.due()) return;
        for (int i = 0; i < 2; ++i) {
            const Point at = target.opaque();
            Particle& puff =
                put((dark ? DarkPuffs : Puffs)[whole(0, 1)], target.outerFront, at.x, at.y - 150);
            puff.scale(real(1, 3)).fling(0, real(0, 10)).rotation = real(-5, 5);
            const float delay = float(real(0, 1));
            // It repeats without end, so waiting for it would never finish. The random delay of up
            // to a second keeps the puffs out of step.
            unwaited(tween(puff, 1.3, {.scaleX = float(real(1, 3)), .scaleY = float(real(1, 3))},
                           {.ease = Ease::SineInOut, .delay = delay, .repeat = -1, .back = true}));
        }
    }
};

static const Moves here{{"Menacingmist", cast<EffectImpactMenacingmist>}};

}  // namespace tamlings::battle
