/*
 * Sends a single ghost, whose kind speeds it up and decides when it has arrived. Its hit sets off
 * the blow and an explosion where it is.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A ghost flies at the target, ever faster, and explodes.
struct EffectImpactSpookystrike : Effect {
    static constexpr Kind Ghost = Kind("SpookystrikeProjectileSheet", 375, 131)
                                      .frames("0-2", 3)
                                      .loops()
                                      .leftEnd()
                                      .moves([](Particle& p) {
                                          // Hit and dead are set together, so the ghost strikes
                                          // once and is gone.
                                          p.hit = p.dead = p.cross();
                                          // Adds 1 in the direction of flight: 5 becomes 6, and -5
                                          // becomes -6. A plain += 1 would slow a ghost flying
                                          // left.
                                          p.vx += std::copysign(1.f, p.vx);
                                      });
    static constexpr Kind Explosion = Kind("SpookystrikeExplosionSheet", 333, 287).frames("0-4", 3);
    Blow blow{0x6A3ACA};
    Spawns ghosts{1, 1};

    void frame() override {
        onHit([&](Particle& p) {
            blow.strike();
            put(Explosion, stage.front, p.at());
        });
        if (ghosts.due()) send(Ghost, 150, 35).mirror();  // its tip is on the left
    }
};

static const Moves here{{"Spookystrike", cast<EffectImpactSpookystrike>}};

}  // namespace tamlings::battle
