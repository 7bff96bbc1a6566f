/*
 * frame() sends in the swoops on a timer, and each sinks towards its own spot as it crosses the
 * stage. When one arrives, the target is tinted and three sparkles and three leaves are thrown up
 * from that place.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Leaves swoop down onto the target, and burst into sparkles and more leaves.
struct EffectImpactRejuvenate : Effect {
    static constexpr Kind Swoop =
        Kind("RejuvenateFlyingSheet", 97, 51).fadesIn(0.2).hits().moves([](Particle& p) {
            // A tenth of the height left goes each frame, steep first and then level: from 200
            // above it sinks 20, then 18. It need not reach the goal's height, so cross() decides
            // the end.
            p.y -= (p.y - p.goal.y) / 10;
            p.dead = p.cross();
        });
    static constexpr Kind Sparkle =
        Kind("RejuvenateSparkleSheet", 23, 23).oneOf("0-2").fadesIn(0.2, 0.8).falls().fadesOut(0.2, 39);
    static constexpr Kind Leaf =
        Kind("RejuvenateFallingSheet", 36, 21).fadesIn(0.2).falls().fadesOut(0.2, 39);
    Tint tint{0x4DB099, 0.1};
    Spawns swoops{5, 11};

    void frame() override {
        onHit([&](Particle& p) {
            tint.alpha = 0.8;
            for (int i = 0; i < 3; ++i) {
                put(Sparkle, stage.front, p.at()).fling(real(-4, 4), real(-14, -7), 0.2, whole(-10, 10));
                put(Leaf, stage.front, p.at()).fling(real(-2, 2), real(-9, -5), 0.4, whole(-10, 10));
            }
        });
        if (!swoops.due()) return;
        // The start, the mirroring and the speed all follow way, so the swoop heads inward from
        // either side.
        put(Swoop, stage.front, -stage.width / 2 * way, target.y - target.height - 200)
            .mirror(way < 0)
            .stopAt(target.spot())
            .vx = 30 * way;
    }
};

static const Moves here{{"Rejuvenate", cast<EffectImpactRejuvenate>}};

}  // namespace tamlings::battle
