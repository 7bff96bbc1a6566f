/*
 * Each spark is placed on the circle, turned to a point on the target and left to fly; its hit
 * strikes and explodes.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Ten sparks appear in a circle round the target, and fly into it.
struct EffectImpactTorchlight : Effect {
    static constexpr Kind Spark = Kind("TorchlightProjectileSheet", 52, 42).oneOf("0-5").flies(45);
    static constexpr Kind Explosion = Kind("TorchlightExplosionSheet", 146, 151).frames("0-2", 2);
    Hurt hurt{0xFF0000, 0.1};
    Spawns sparks{10, 3};

    void frame() override {
        onHit([&](Particle& p) {
            hurt.strike();
            // Sparks have coordinates relative to the target's feet, but the explosion goes on the
            // stage, so the feet are added.
            put(Explosion, stage.front, target.feet() + Point{p.x, p.y});
        });
        if (sparks.due()) {
            // Ten steps of 36 degrees close the circle; a spark with 5 left starts straight above.
            const double angle = sparks.left * M_PI / 5;
            const Point to = target.opaque();
            Particle& spark =
                put(Spark, target.front, 400 * std::sin(angle), 400 * std::cos(angle) - target.height / 2);
            // Turned by more than 90 degrees the picture would be upside down, so it is flipped.
            if (std::abs(spark.aim(to).rotation) > 90) spark.scaleY = -1;
        }
    }
};

static const Moves here{{"Torchlight", cast<EffectImpactTorchlight>}};

}  // namespace tamlings::battle
