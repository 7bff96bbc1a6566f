/*
 * Sets off a fire, a cloud and a strike together each time the counter is due. Neither kind has a
 * hit, so the strike comes with the launch.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Three explosions round the target's feet.
struct EffectImpactExplosion : Effect {
    static constexpr Kind Fire = Kind("ExplosionFireSheet", 407, 599).frames("0-6", 3).foot();
    static constexpr Kind Cloud = Kind("ExplosionCloudSheet", 877, 433).frames("0-2", 3);
    Blow blow{{0xE38514, 0x000000}};
    Spawns explosions{3, 3};

    void frame() override {
        sweep();
        if (explosions.due()) {
            blow.strike();
            const Particle& fire = put(Fire, target.front, real(-50, 50), real(-10, 10));
            // Reuses the fire's random place, which works because both are put in target.front.
            put(Cloud, target.front, fire.x, fire.y);
        }
    }
};

static const Moves here{{"Explosion", cast<EffectImpactExplosion>}};

}  // namespace tamlings::battle
