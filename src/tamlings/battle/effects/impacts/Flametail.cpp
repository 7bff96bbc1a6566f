/*
 * Shows a single animated sheet beside the target and answers its hit with a tint, a flash and a
 * shake of the screen.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A tail of fire sweeps at the target.
struct EffectImpactFlametail : Effect {
    static constexpr Kind Tail = Kind("FlametailSheet", 375, 260).frames("0-10", 2).hits(5);
    Tint tint{0xFF0000, 0.5}, flash{stage.front, 0xFFFFFF, 0.5};
    Shake screen{{-10, 10}, {0, 10}};

    // The tail stands 110 to one side: way = 1 gives x = -110, and way = -1 gives +110 with the
    // picture mirrored.
    void begin() override { put(Tail, target.front, -110 * way, -target.height / 2).mirror(way < 0); }
    void frame() override {
        onHit([&] {
            tint.alpha = 0.6;
            flash.alpha = 0.8;
            screen.start(15);
        });
    }
};

static const Moves here{{"Flametail", cast<EffectImpactFlametail>}};

}  // namespace tamlings::battle
