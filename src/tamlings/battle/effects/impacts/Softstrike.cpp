#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Eight bolts shoot out of the target's middle, one after another in a full circle.
struct EffectImpactSoftstrike : Effect {
    static constexpr Kind Bolt = Kind("SoftstrikeLightningSheet", 211, 90).frames("0-4", 3).corner(0, -90);
    Hurt hurt{{0xFDDC77, 0x00CCFF}, 0.1};
    Spawns bolts{8, 3};

    void frame() override {
        sweep();
        over = dark && !bolts.left && particles.empty();  // the dark one ends before its shake does
        if (!bolts.due()) return;
        hurt.strike(0.6, 25);
        put(Bolt, target.front, 0, -target.height / 2).rotation = 360 - bolts.left * 360 / 7.f;
    }
};

static const Moves here{{"Softstrike", cast<EffectImpactSoftstrike>}};

}  // namespace tamlings::battle
