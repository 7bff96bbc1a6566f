#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Ten spinning bolts fall on the target from high above, and explode.
struct EffectImpactBlitzkrieg : Effect {
    static constexpr Kind Bolt = Kind("BlitzkriegSheet", 137, 137)
                                     .frames("0-3,2-1", 3)
                                     .loops()
                                     .fadesIn(0.2)
                                     .moves([](Particle& p) {  // phase: where it lands
                                         p.vy = std::min(p.vy + 0.4f, 20.f);
                                         p.y += p.vy;
                                         p.rotation += p.spin;
                                         p.dead = p.y >= p.phase;
                                     });
    static constexpr Kind Explosion = Kind("BlitzkriegExplosionSheet", 146, 151).frames("0-2", 3);
    Tint tint{0xFF0000}, flash{stage.front, 0xFFFFFF};
    Shake screen{{-5, 5}, {0, 5}};
    Spawns bolts{10, 3};

    void frame() override {
        flash.fade(0.4);
        tint.fade(0.3);
        if (bolts.due()) {
            Particle& bolt = put(Bolt, target.outerFront, whole(-50, 49), -target.height - 200);
            bolt.scale(real(0.5, 1)).phase = whole(-49, 0);
            bolt.vy = 2;
            bolt.spin = whole(0, 9) * sign();
        }
        sweep([&](Particle& p) {
            if (!p.dead || !p.is(Bolt)) return;
            screen.start(15);
            tint.alpha = flash.alpha = 0.8;
            put(Explosion, target.front, p.x, p.y);
        });
        screen.step();
    }
};

static const Moves here{
    {"Blitzkrieg", cast<EffectImpactBlitzkrieg>},
};

}  // namespace tamlings::battle
