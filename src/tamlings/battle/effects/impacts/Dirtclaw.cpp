#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Dirt comes up round the target, and out of each puff strikes a claw.
struct EffectImpactDirtclaw : Effect {
    static constexpr Kind Dirt = Kind("DirtclawDirtSheet", 64, 30).frames("0-1,2*16,1-0", 2).hits(2);
    static constexpr Kind Claw = Kind("DirtclawClawSheet", 226, 296).frames("0-6", 2);
    Hurt hurt{0xFFFFFF, 0.15};
    Spawns puffs{6, 3};

    void frame() override {
        onHit([&] {
            hurt.strike(0.8, 15);
            put(Claw, stage.front, target.spot()).scale(0.5).rotation = real(0, 360);
        });
        if (puffs.due()) {
            const double y = real(-10, 10);
            put(Dirt, y < 0 ? stage.back : stage.front, target.x + real(-100, 100), target.y + y);
        }
    }
};

static const Moves here{{"Dirtclaw", cast<EffectImpactDirtclaw>}};

}  // namespace tamlings::battle
