#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Three swipes tear at the target's side.
struct EffectImpactClawcarnage : Effect {
    static constexpr Kind Swipe = Kind("ClawcarnageSheet", 250, 379).frames("0-4", 2).hits(3);
    static constexpr Kind Explosion = Kind("ClawcarnageExplosionSheet", 170, 170).frames("0-5", 2);
    Blow blow{0xFF0000, 0.02, 0xFFFFFF, 0.5};
    Spawns swipes{3, 11};

    void frame() override {
        onHit([&] {
            blow.strike();
            put(Explosion, stage.front, target.middle());
        });
        if (swipes.due())
            put(Swipe, stage.front, target.x - way * target.width / 2, target.middle().y)
                .mirror(target.isPlayer);
    }
};

static const Moves here{{"Clawcarnage", cast<EffectImpactClawcarnage>}};

}  // namespace tamlings::battle
