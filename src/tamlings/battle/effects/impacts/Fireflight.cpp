/*
 * Flies a bird from one edge of the stage to the other, has it drop its weapon just past the
 * middle, and strikes when the weapon's animation has ended.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A bird flies over the stage, and drops fire onto the target.
struct EffectImpactFireflight : Effect {
    static constexpr Kind Bird =
        Kind("FireflightBirdSheet", 213, 120).frames("0-3", 2, 3).loops().fadesIn(0.2).flies(25);
    static constexpr Kind Weapon = Kind("FireflightWeaponSheet", 272, 57).frames("0-3", 3);
    static constexpr Kind Explosion = Kind("FireflightExplosionSheet", 401, 45).frames("0-2", 3);
    Tint tint{0xFF0000, 0.1};
    Shake screen{{-5, 5}, {0, 5}};
    bool dropped = false;

    void begin() override {
        const float far = stage.top.width() / 2;
        // x is 0 at mid-stage: with a width of 1000 and way 1, the bird goes from -500 to 500.
        put(Bird, stage.front, -far * way, -600).stopAt({far * way, -400});
    }
    void frame() override {
        sweep([&](Particle& p) {
            // Multiplying by way lets one test serve both directions: x above 25 for way 1, below
            // -25 for way -1. It stays true for the rest of the flight, hence dropped.
            if (p.is(Bird) && !dropped && (p.x - 25 * way) * way > 0) {
                dropped = true;
                put(Weapon, stage.front, p.x, p.y + 50).scale(2);
            }
            if (!p.dead || !p.is(Weapon)) return;
            tint.alpha = 0.8;
            screen.startNow(15);
            put(Explosion, stage.front, target.feet());
        });
    }
};

static const Moves here{{"Fireflight", cast<EffectImpactFireflight>}};

}  // namespace tamlings::battle
