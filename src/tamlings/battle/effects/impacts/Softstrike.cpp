#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Eight bolts leave the target's middle, once round.
struct EffectImpactSoftstrike : Effect {
    static constexpr Kind Bolt = Kind("SoftstrikeLightningSheet", 211, 90).frames("0-4", 3).corner(0, -90);
    Hurt hurt{{0xFDDC77, 0x00CCFF}, 0.1};
    Spawns bolts{8, 3};

    void frame() override {
        sweep();
        over = dark && !bolts.left && particles.empty();  // the dark one does not shake it to the end
        if (!bolts.due()) return;
        hurt.strike(0.6, 25);
        put(Bolt, target.front, 0, -target.height / 2).rotation = 360 - bolts.left * 360 / 7.f;
    }
};

static const Moves here{{"Softstrike", cast<EffectImpactSoftstrike>}};

}  // namespace tamlings::battle
