#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Four pairs of wings beat at the target, and shake leaves off it.
struct EffectImpactBeatingwings : Effect {
    static constexpr Kind Wings =
        Kind("BeatingwingsSheet", 291, 183).frames("0-4,3-1", 2).loops().hits("2,6");
    static constexpr Kind Leaf =
        Kind("BeatingwingsLeavesSheet", 32, 29).frames("0-2", 3).loops().falls().fadesOut(0.2, 30);
    Hurt hurt{{0x00FF00, 0x006600}};
    Spawns wings{4, 3};

    void frame() override {
        onHit([&](Particle& p) {
            hurt.strike(0.6, 25);
            Particle& leaf = put(Leaf, stage.front, target.feet() + Point{p.x, p.y});
            leaf.fling(0, real(-20, -15), 0.8, real(-5, 5)).wave = real(-10, 10);
        });
        if (wings.due()) {  // each pair beats three times, whichever its first picture
            Particle& p = put(Wings, target.front, target.opaque());
            p.frame = whole(0, 4);
            p.life = 51 - 2 * p.frame;
            p.rotation = real(0, 360);
        }
    }
};

static const Moves here{{"Beatingwings", cast<EffectImpactBeatingwings>}};

}  // namespace tamlings::battle
