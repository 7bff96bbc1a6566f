/*
 * Sends five wings from one edge of the stage to the target, and strikes it under a cloud as each
 * arrives.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Five wings swoop from the edge of the stage at the target.
struct EffectImpactSwoopingfury : Effect {
    static constexpr Kind Wing =
        Kind("SwoopingfuryWingSheet", 88, 41).fadesIn(0.2).crosses().moves([](Particle& p) {
            // Closes a tenth of the height gap each step, so the dive flattens out: 200 becomes
            // 180, then 162.
            p.y -= (p.y - p.goal.y) / 10;
        });
    static constexpr Kind Cloud = Kind("SwoopingfuryCloudSheet", 90, 90).frames("0-6", 2);
    Hurt hurt{0xCC3399, 0.1};
    Spawns wings{5, 11};

    void frame() override {
        onHit([&](Particle& p) {
            hurt.strike(0.8, 15);
            put(Cloud, stage.front, p.at());
        });
        // Starts at the edge the wings fly away from: for way 1 the left one, with a vx of 30.
        if (wings.due())
            put(Wing, stage.front, -way * stage.width / 2, target.y - target.height - 200)
                .mirror(way < 0)
                .stopAt(target.spot())
                .vx = 30 * way;
    }
};

static const Moves here{{"Swoopingfury", cast<EffectImpactSwoopingfury>}};

}  // namespace tamlings::battle
