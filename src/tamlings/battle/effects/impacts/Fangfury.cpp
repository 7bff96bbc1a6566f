/*
 * Sends fangs at the spawner's beat and, when one hits, hurts the target and puts a bite there.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Fangs shoot at the target, and leave their bites on it.
struct EffectImpactFangfury : Effect {
    static constexpr Kind Fang =
        Kind("FangfuryProjectileSheet", 80, 12).frames("0-2", 3).loops().leftEnd().fadesIn(0.1).crosses(1.1);
    static constexpr Kind Bite = Kind("FangfuryExplosionSheet", 57, 59).frames("0-1,2*17,3", 3);
    Hurt hurt{0xB9C7FF, 0.03};
    Spawns fangs{25, 2};

    void frame() override {
        onHit([&](Particle& p) {
            hurt.strike(0.6, 10);
            // The fang is moved exactly to its goal first, because the bite is placed from it. The
            // bite's layer counts from the target: a fang at 520 with the target at 500 gives 20.
            p.x = p.goal.x;
            put(Bite, target.masked, p.x - target.x, p.y - target.y).scale(real(0.8, 1.3));
        });
        if (fangs.due()) send(Fang, 200, whole(20, 30)).scale(real(0.8, 1.5)).mirror(way > 0);
    }
};

static const Moves here{{"Fangfury", cast<EffectImpactFangfury>}};

}  // namespace tamlings::battle
