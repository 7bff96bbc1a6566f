#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Four tails whip down on the target, from above the stage.
struct EffectImpactThwack : Effect {
    static constexpr Kind Thwack =
        Kind("ImpactThwackSheet1", 541, 284).frames("0-10", 2).hits(5).corner(-421, -119);
    Tint tint{0xFFFFFF, 0.1};
    Shake shaken{target, {-4, 4}, {-4, 4}};
    Spawns thwacks{4, 7};

    void frame() override {
        if (thwacks.due()) put(Thwack, target.outerFront, target.opaque()).rotation = real(45, 135);
        onHit([&] {
            tint.alpha = 0.6;
            shaken.start(10);
        });
    }
};

static const Moves here{{"Thwack", cast<EffectImpactThwack>}};

}  // namespace tamlings::battle
