/*
 * Balls are put on visible spots of the target, and a ball's hit hurts it and sets off an
 * explosion.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Small balls swell on the target, and burst.
struct EffectImpactPuffyboom : Effect {
    static constexpr Kind Ball = Kind("PuffyboomBallSheet", 75, 75).frames("0-3", 3).hits();
    static constexpr Kind Explosion = Kind("PuffyboomExplosionSheet", 175, 174).frames("0-8", 2);
    Hurt hurt{0xCCCCCC};
    Spawns balls{7, 3};

    void frame() override {
        onHit([&](Particle& p) {
            hurt.strike();
            // The ball's place is relative to the feet, but the explosion lives on the stage: feet
            // at (300, 400) and a ball at (10, -50) give (310, 350).
            put(Explosion, stage.front, target.feet() + Point{p.x, p.y});
        });
        if (balls.due()) put(Ball, target.front, target.opaque());
    }
};

static const Moves here{{"Puffyboom", cast<EffectImpactPuffyboom>}};

}  // namespace tamlings::battle
