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
    Tint tint{0xE24E07, 0.05};
    Shake shaken{target};
    Spawns balls{6, 6};

    void frame() override {
        onHit([&](Particle& p) {
            p.x = p.goal.x;
            static constexpr uint32_t fire[] = {0xE24E07, 0xF89E1A, 0xFFE241};
            tint.color(fire[whole(0, 2)]);
            tint.alpha = 1;
            shaken.start(25);
            put(Explosion, stage.front, p.at());
        });
        if (balls.due()) send(Ball, 200, 20);
    }
};

static const Moves here{{"Cinderball", cast<EffectImpactCinderball>}};

}  // namespace tamlings::battle
