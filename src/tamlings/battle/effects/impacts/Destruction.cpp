#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Fifteen blasts burst all over the target.
struct EffectImpactDestruction : Effect {
    static constexpr Kind Blast = Kind("ImpactDestructionSheet", 175, 174).frames("0-8", 2).hits("3,7");
    Tint tint{0xFFFFFF};
    Shake shaken{target, {-2, 2}, {-2, 2}};
    Spawns blasts{15, 3};

    void frame() override {
        tint.fade(0.1);
        if (blasts.due()) put(Blast, target.outerFront, target.opaque());
        if (!particles.empty()) shaken.start(2);
        shaken.step();
        sweep([&](Particle& p) {
            if (p.hit) tint.alpha = 0.6;
        });
    }
};

static const Moves here{
    {"Destruction", cast<EffectImpactDestruction>},
};

}  // namespace tamlings::battle
