#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Bolts fly from the caster, faster and faster, and sparks fly where they strike.
struct EffectImpactMegavolts : Effect {
    static constexpr Kind Bolt = Kind("MegavoltsProjectileSheet", 29, 120)
                                     .frames("0-3", 3)
                                     .loops()
                                     .corner(-14, 0)
                                     .fadesIn(0.1)
                                     .moves([](Particle& p) {
                                         p.hit = p.dead = p.fly(p.vx);
                                         p.vx += 3;
                                     });
    static constexpr Kind Explosion = Kind("MegavoltsExplosionSheet", 170, 170).frames("0-5", 3);
    static constexpr Kind Spark = Kind("MegavoltsSparkSheet", 333, 287).frames("0-4", 3);
    Blow blow{0x9A5E36, 0.03};
    Spawns bolts{6, 6};

    void frame() override {
        blow.step();
        sweep([&](Particle& p) {
            if (!p.hit) return;
            blow.strike(0.8, 0.8, 20, 15);
            put(Explosion, stage.front, p.x, p.y);
            for (int i = 0; i < 3; ++i)
                put(Spark, stage.front, p.x, p.y).scale(real(0.5, 1)).rotation = -90 * way;
        });
        if (!bolts.due()) return;
        const Point to = target.spot();
        Particle& bolt = put(Bolt, stage.front, caster.middle()).aim(to.x, to.y).mirror(way > 0);
        bolt.rotation -= 90;  // its picture points down
        bolt.vx = 1;
    }
};

static const Moves here{
    {"Megavolts", cast<EffectImpactMegavolts>},
};

}  // namespace tamlings::battle
