/*
 * Leaves fly level from the caster to spots on the target, each trailed by smoke. A leaf's arrival
 * hurts the target and sets off an explosion.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Fifteen charred leaves, each with its smoke, fly at the target.
struct EffectImpactCharhail : Effect {
    static constexpr Kind Leaf = Kind("CharhailLeafSheet", 82, 31).oneOf("0-6").crosses().spins();
    static constexpr Kind Smoke = Kind("CharhailSmokeSheet", 96, 37).frames("0-4", 3).loops().crosses();
    static constexpr Kind Explosion = Kind("CharhailExplosionSheet", 270, 270).frames("0-4", 2);
    Hurt hurt{0xFF0000};
    Spawns leaves{15, 2};

    void frame() override {
        sweep([&](Particle& p) {
            // The smoke flies to the same point, and without this check it could strike a second
            // time.
            if (!p.hit || !p.is(Leaf)) return;
            hurt.strike();
            put(Explosion, stage.front, p.at());
        });
        if (!leaves.due()) return;
        const Point to = target.spot();
        const int speed = whole(15, 29);
        put(Leaf, stage.front, caster.x, to.y).stopAt(to).fling(speed * way, 0, 0, whole(5, 10));
        // It starts 40 behind the leaf at the same speed, so the gap holds: at speed 20 the smoke
        // arrives two frames later.
        put(Smoke, stage.front, caster.x - 40 * way, to.y).mirror(way < 0).stopAt(to).vx = speed * way;
    }
};

static const Moves here{{"Charhail", cast<EffectImpactCharhail>}};

}  // namespace tamlings::battle
