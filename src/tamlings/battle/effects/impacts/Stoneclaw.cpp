/*
 * Launches stone projectiles from the caster at intervals and turns each arrival into a strike, an
 * explosion and three rocks. frame answers the hits first, then launches the next claw if one is
 * due.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Six claws of stone fly at the target, ever faster, and break into rocks.
struct EffectImpactStoneclaw : Effect {
    static constexpr Kind Claw = Kind("StoneclawProjectileSheet", 177, 60)
                                     .frames("0-2", 3)
                                     .loops()
                                     .leftEnd()
                                     .fadesIn(0.2)
                                     .moves([](Particle& p) {
                                         // Flies at the present speed before raising it: 25 on the
                                         // first step, then 27, 29 and so on. Arrival sets hit and
                                         // dead together, so one landing both reports the hit and
                                         // ends the claw.
                                         p.hit = p.dead = p.fly(p.vx);
                                         p.vx += 2;
                                     });
    static constexpr Kind Explosion = Kind("StoneclawExplosionSheet", 185, 185).frames("0-4", 3);
    static constexpr Kind Rock = Kind("StoneclawRockSheet", 66, 51).oneOf("0-7").sinks(0.2);
    Hurt hurt{0x9A5E36};
    Spawns claws{6, 6};

    void frame() override {
        onHit([&](Particle& p) {
            hurt.strike(0.8, 15);
            const Point at(p.at());
            put(Explosion, stage.front, at);
            // sign() is drawn twice, so the sideways speed and the last fling value get their
            // signs independently.
            for (int i = 0; i < 3; ++i)
                put(Rock, stage.front, at)
                    .scale(real(0.5, 1.1))
                    .fling(real(2, 8) * sign(), real(-11, -5), 0.8, real(2, 8) * sign())
                    .goal.y = target.y;
        });
        if (!claws.due()) return;
        const Point to = target.spot();
        Particle& claw = put(Claw, stage.front, caster.x, caster.middle().y).aim(to);
        claw.rotation += 180;  // its tip is on the left
        claw.scaleY = -way;
        claw.vx = 25;
    }
};

static const Moves here{{"Stoneclaw", cast<EffectImpactStoneclaw>}};

}  // namespace tamlings::battle
