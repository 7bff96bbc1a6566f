#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// The caster lobs ten mallows; each bursts where it touches the target.
struct EffectImpactMallowbarrage : Effect {
    static constexpr Kind Mallow = Kind("MallowbarrageProjectileSheet", 77, 61).fadesIn(0.2).falls();
    static constexpr Kind Burst = Kind("MallowbarrageExplosionSheet", 136, 41).frames("0-6", 3);
    const Kind &shot, &burst;
    Tint tint{0xBEED8D};
    Shake shaken{target};
    Spawns shots{10, 3};

    explicit EffectImpactMallowbarrage(const Kind& shot = Mallow, const Kind& burst = Burst)
        : shot(shot), burst(burst) {}
    void frame() override {
        tint.fade(0.04);
        shaken.step();
        sweep([&](Particle& p) {
            if (!p.is(shot) || !lands(p)) return;
            tint.alpha = 0.6;
            shaken.start(15);
            put(burst, stage.front, std::trunc(p.x), std::trunc(p.y)).scale(&burst == &Burst ? 1 : 0.6);
        });
        if (shots.due()) lob(shot);
    }
};

struct EffectImpactLeechdrain : EffectImpactMallowbarrage {
    static constexpr Kind Leech =
        Kind("LeechdrainProjectileSheet", 56, 55).frames("0-6", 3).loops().fadesIn(0.2).falls();
    static constexpr Kind Bite = Kind("LeechdrainExplosionSheet", 276, 276).frames("0-4", 3);
    EffectImpactLeechdrain() : EffectImpactMallowbarrage(Leech, Bite) {}
};

static const Moves moves{
    {"Leechdrain", cast<EffectImpactLeechdrain>},
    {"Mallowbarrage", cast<EffectImpactMallowbarrage>},
};

}  // namespace tamlings::battle
