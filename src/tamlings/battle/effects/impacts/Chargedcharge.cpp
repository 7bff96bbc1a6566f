#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A bolt of lightning strikes at once, and knocks atoms out of the target.
struct EffectImpactChargedcharge : Effect {
    static constexpr Kind Bolt =
        Kind("ChargedchargeBoltSheet", 294, 846).frames("0-1", 2).foot().fadesOut(0.3, 4);
    static constexpr Kind Spark = Kind("ChargedchargeSparkSheet", 333, 287).frames("0-4", 2, 3);
    static constexpr Kind Atom =
        Kind("ChargedchargeAtomSheet", 75, 75).frames("0-3", 2).loops().moves([](Particle& p) {
            p.fall();
            if (p.y > 0) p.alpha = exact(p.alpha - 0.1);
            p.dead = p.alpha <= 0;
        });
    Blow blow{{0xFFFF00, 0x3CF0F9}, 0.03, {0xFFFFFF, 0x0099CC}};

    Script play() override {
        put(Bolt, target.front, real(-50, 50));
        blow.strike();
        return {};
    }
    void frame() override {
        blow.step();
        sweep([&](Particle& p) {
            if (!p.dead || !p.is(Bolt)) return;
            put(Spark, target.front, 0, -100);
            for (int i = 0; i < 5; ++i)
                put(Atom, target.front, target.opaque())
                    .fling(real(-5, 5), real(-15, -10), 0.8, whole(-49, 0));
        });
    }
};

static const Moves here{
    {"Chargedcharge", cast<EffectImpactChargedcharge>},
    {"DarkChargedcharge", cast<EffectImpactChargedcharge>},
};

}  // namespace tamlings::battle
