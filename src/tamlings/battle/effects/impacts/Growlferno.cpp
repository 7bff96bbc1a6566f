#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Balls of fire race in from behind the caster, and turn the target to all the colours of fire.
struct EffectImpactGrowlferno : Effect {
    static constexpr Kind Ball =
        Kind("GrowlfernoProjectileSheet", 249, 120).frames("0-3", 3).loops().rightEnd().fadesIn(0.2).races();
    static constexpr Kind Explosion = Kind("GrowlfernoExplosionSheet", 270, 270).frames("0-4", 3);
    static constexpr uint32_t colours[] = {0xE24E07, 0xF89E1A, 0xFFE241};
    Hurt hurt{colours[0]};
    Spawns balls{6, 6};

    void frame() override {
        onHit([&](Particle& p) {
            hurt.tint.color(colours[whole(0, 2)]);
            hurt.strike();
            put(Explosion, stage.front, p.at());
        });
        if (balls.due()) {
            const Point to = target.spot();
            Particle& ball = put(Ball, stage.front, caster.x - 200 * way, -real(0, stage.top.height()));
            ball.aim(to).scaleY = way;
            ball.vx = 27;
        }
    }
};

static const Moves here{{"Growlferno", cast<EffectImpactGrowlferno>}};

}  // namespace tamlings::battle
