#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Claws drop out of the sky and explode.
struct EffectImpactFuryflames : Effect {
    static constexpr Kind Claw = Kind("FuryflamesClawSheet", 91, 256).foot().drops();
    static constexpr Kind Explosion = Kind("FuryflamesExplosionSheet", 163, 240).frames("0-6", 3).foot();
    static constexpr Kind Smoke = Kind("FuryflamesSmokeSheet", 220, 109).frames("0-2", 3);
    Tint tint{0xE38514, 0.05}, flash{stage.front, 0xFFFFFF, 0.4};
    Shake screen;
    Spawns claws{5, 3, 2};

    void frame() override {
        onHit([&](Particle& p) {
            tint.alpha = flash.alpha = 1;
            screen.start(20);
            put(Explosion, stage.front, p.at());
            put(Smoke, stage.front, p.at());
        });
        if (claws.due()) {
            const Point to = target.spot();
            put(Claw, stage.front, to.x, -stage.top.height()).fling(0, 10).phase = to.y;
        }
    }
};

static const Moves here{{"Furyflames", cast<EffectImpactFuryflames>}};

}  // namespace tamlings::battle
