#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Small bolts flicker all over the target, and burn out into sparks.
struct EffectImpactElectrify : Effect {
    static constexpr Kind Bolt = Kind("ElectrifySheet", 262, 253).frames("0-4,3-2", 1, 2).hits(4);
    static constexpr Kind Spark = Kind("ElectrifySheet", 262, 253).falls().fadesOut(0.05, 0);
    Tint tint{0xFFFF00};
    Spawns bolts{39, 1};

    void frame() override {
        tint.fade(0.1);
        if (bolts.left) tint.blink();
        if (bolts.due())
            put(Bolt, coin() ? target.outerFront : target.outerBack, real(-0.25, 0.25) * target.width,
                -real(0.2, 0.8) * target.height)
                .scale(real(0.2, 0.5))
                .rotation = real(0, 360);
        sweep([&](Particle& p) {
            if (p.hit) tint.alpha = 0.5;
            if (!p.dead || !p.is(Bolt)) return;
            for (int i = 0; i < 2; ++i)
                put(Spark, *p.parent(), p.x, p.y)
                    .scale(real(0.1, 0.2))
                    .fling(real(-10, 11), real(-5, 0), 0.9, whole(20, 40) * sign());
        });
    }
};

static const Moves here{
    {"Electrify", cast<EffectImpactElectrify>, {.soundFrom = 200}},
};

}  // namespace tamlings::battle
