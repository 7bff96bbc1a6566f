#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A claw of fire flies at the target, and explosions burst round it.
struct EffectImpactFlameclaw : Effect {
    static constexpr Kind Claw = Kind("FlameclawSheet", 449, 206).rightEnd().flies(35);
    static constexpr Kind Explosion = Kind("FlameclawExplosionSheet", 146, 151).frames("0-2", 2);
    Tint tint{0xFF0000}, flash{stage.front, 0xFFFFFF};
    Shake screen{{-5, 5}, {0, 5}};
    Spawns explosions{0, 3};

    Script play() override {
        co_await frames(1);
        const Point to = target.middle();
        Particle& claw = put(Claw, stage.front, caster.middle()).scale(0.5).aim(to.x, to.y);
        claw.scaleY *= way;
        co_await gone(claw);
        co_await frames(1);
        explosions.start(5);
    }
    void frame() override {
        sweep();
        tint.fade(0.1);
        flash.fade(0.1);
        if (explosions.due()) {
            put(Explosion, target.outerFront, real(-50, 50), -target.height / 2 + real(-25, 25)).scale(2);
            tint.alpha = 0.6;
            flash.alpha = 0.8;
            screen.start(15);
        }
        screen.step();
    }
};

static const Moves here{
    {"Flameclaw", cast<EffectImpactFlameclaw>},
};

}  // namespace tamlings::battle
