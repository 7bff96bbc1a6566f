/*
 * Balls are sent out one after another by the spawn counter, while earlier ones are still in
 * flight. Each arrival picks one of three fire colours, strikes, and leaves an explosion where the
 * ball stopped.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Six fireballs fly at the target, faster and faster.
struct EffectImpactCinderball : Effect {
    static constexpr Kind Ball = Kind("CinderballProjectileSheet", 249, 120)
                                     .frames("0-3", 3)
                                     .loops()
                                     .rightEnd()
                                     .fadesIn(0.2)
                                     .crosses()
                                     .moves([](Particle& p) { p.vx += std::copysign(2.f, p.vx); });
    static constexpr Kind Explosion = Kind("CinderballExplosionSheet", 270, 270).frames("0-4", 3);
    Hurt hurt{0xE24E07};
    Spawns balls{6, 6};

    void frame() override {
        onHit([&](Particle& p) {
            // A fast ball may pass its goal within one frame; this must come before p.at() places
            // the explosion.
            p.x = p.goal.x;
            static constexpr uint32_t fire[] = {0xE24E07, 0xF89E1A, 0xFFE241};
            hurt.tint.color(fire[whole(0, 2)]);
            hurt.strike();
            put(Explosion, stage.front, p.at());
        });
        if (balls.due()) send(Ball, 200, 20);
    }
};

static const Moves here{{"Cinderball", cast<EffectImpactCinderball>}};

}  // namespace tamlings::battle
