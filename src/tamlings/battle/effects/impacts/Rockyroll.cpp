/*
 * The boulder set off by begin() rolls from the caster to the target's feet and dies as it crosses
 * them. frame() takes that as the hit and answers with a shake, a tint, six rocks and three
 * explosions.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A boulder rolls into the target, and breaks.
struct EffectImpactRockyroll : Effect {
    static constexpr Kind Boulder =
        Kind("RockyrollBigSheet", 203, 201).fadesIn(0.2).hits().moves([](Particle& p) {
            p.bob(3);
            p.rotation += p.spin;
            p.dead = p.cross();
        });
    static constexpr Kind Rock =
        Kind("RockyrollSmallSheet", 119, 104).oneOf("0-5").falls(0).fadesOut(0.01, 0);
    static constexpr Kind Explosion = Kind("RockyrollExplosionSheet", 400, 373).frames("0-3", 3);
    Tint tint{{0xFF0000, 0x660000}, 0.1};
    Shake shaken{target, {-20, 19}, {-6, 5}};

    void begin() override {
        // Speed and spin both carry way, so the boulder turns in the direction it rolls, 15
        // degrees for every 20 it moves.
        put(Boulder, stage.front, caster.x, caster.y - 100.5)
            .stopAt(target.feet())
            .fling(20 * way, 0, 0, 15 * way)
            .phase = real(3, 6);
    }
    void frame() override {
        onHit([&] {
            shaken.start(20);
            tint.alpha = 1;
            for (int i = 0; i < 6; ++i)
                put(Rock, stage.front, target.middle() + Point(real(-20, 20), real(-20, 20))).scatter();
            // Each explosion asks for its own spot, so the three can lie apart.
            for (int i = 0; i < 3; ++i) put(Explosion, stage.front, target.spot());
        });
    }
};

static const Moves here{{"Rockyroll", cast<EffectImpactRockyroll>}};

}  // namespace tamlings::battle
