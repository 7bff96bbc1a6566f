/*
 * Drops maces on spots of the target; a mace's hit strikes the blow, puts a burst in its place and
 * a cloud behind the target.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Seven maces drop from the sky onto the target; each bursts, and a cloud stands behind it.
struct EffectImpactStaticmace : Effect {
    static constexpr Kind Mace = Kind("StaticmaceBallSheet", 92, 177).oneOf("0-3").fadesIn(0.1).drops();
    static constexpr Kind Burst = Kind("StaticmaceBallSheet", 92, 177).frames("3-9", 2, 3).spins();
    static constexpr Kind Cloud = Kind("StaticmaceCloudSheet", 527, 282).frames("0-2", 4);
    Blow blow{0xFFFF00, 0.03};
    Spawns maces{7, 6};

    void frame() override {
        onHit([&](Particle& p) {
            blow.strike({.colour = 0.8});
            Particle& burst = put(Burst, stage.front, p.at());
            // The burst takes over angle and spin, so the turning goes on without a jump.
            burst.rotation = p.rotation;
            burst.spin = p.spin;
            put(Cloud, target.back).scale(0.75);
        });
        if (!maces.due()) return;
        // trunc cuts towards zero: 5.7 gives 5, -4.2 gives -4, and all between -1 and 1 gives 0,
        // which is thus twice as likely.
        drop(Mace, target.spot(), 50).fling(0, 5, 1, std::trunc(real(-5, 6)));
    }
};

static const Moves here{{"Staticmace", cast<EffectImpactStaticmace>}};

}  // namespace tamlings::battle
