/*
 * Launches one large sheet after a frame's wait and turns its hit into a blow on the target.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A huge tail sweeps over the stage.
struct EffectImpactFlashingtail : Effect {
    static constexpr Kind Tail =
        Kind("FlashingtailSheet", 998, 546).frames("0*5,1*5,2*5,3*5,4*3,5*3,6*3", 1).hits(10);
    Blow blow{0xFFFF99, 0.05, 0xFFFF00};

    Script play() override {
        co_await frames(1);
        // It is placed at the caster's x but 50 above the target's middle, so its height follows
        // the target alone.
        put(Tail, stage.front, caster.x, target.middle().y - 50).mirror(way < 0);
    }
    void frame() override {
        onHit([&] { blow.strike(); });
    }
};

static const Moves here{{"Flashingtail", cast<EffectImpactFlashingtail>}};

}  // namespace tamlings::battle
