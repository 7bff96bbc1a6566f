/*
 * Three tongues are put at the target's edge, one after the other, and each hit strikes the blow
 * and scatters three explosions.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A tongue of lava licks the target three times.
struct EffectImpactLavagush : Effect {
    static constexpr Kind Tongue = Kind("LavagushTongueSheet", 317, 462).frames("0-4", 2).hits(3);
    static constexpr Kind Explosion = Kind("LavagushExplosionSheet", 82, 65).frames("0-2", 3);
    Blow blow{0xFED171, 0.02, 0xFFFFFF, 0.5};
    Spawns tongues{3, 11};

    void frame() override {
        onHit([&] {
            blow.strike();
            for (int i = 0; i < 3; ++i) put(Explosion, stage.front, target.spot());
        });
        // way picks the side: for a width of 80 it is target.x - 40 when way is 1, and target.x +
        // 40 when it is -1.
        if (tongues.due())
            put(Tongue, stage.front, target.x - target.width / 2 * way, target.middle().y).mirror(way > 0);
    }
};

static const Moves here{{"Lavagush", cast<EffectImpactLavagush>}};

}  // namespace tamlings::battle
