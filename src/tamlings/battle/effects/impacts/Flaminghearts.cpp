/*
 * Drops one heart after another from above the stage, and answers each hit with a blow and an
 * explosion where that heart is.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Burning hearts drop out of the sky onto the target.
struct EffectImpactFlaminghearts : Effect {
    static constexpr Kind Heart =
        Kind("FlamingheartsSheet", 75, 196).frames("0-3", 3).loops().fadesIn(0.1).drops();
    static constexpr Kind Explosion = Kind("FlamingheartsExplosionSheet", 280, 264).frames("0-4", 3);
    Blow blow{0xFF0000};
    Spawns hearts{6, 11};

    void frame() override {
        onHit([&](Particle& p) {
            blow.strike();
            put(Explosion, stage.front, p.at());
        });
        if (hearts.due()) {
            const Point to = target.spot();
            // Both coordinates come from one spot: x is used at once, while y travels in phase
            // because the heart's own y is its starting height.
            put(Heart, stage.front, to.x, 98 - stage.top.height()).fling(0, 5, 0.9).phase = to.y;
        }
    }
};

static const Moves here{{"Flaminghearts", cast<EffectImpactFlaminghearts>}};

}  // namespace tamlings::battle
