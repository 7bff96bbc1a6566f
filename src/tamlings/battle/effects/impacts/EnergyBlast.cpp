/*
 * Scales one star up and down by its age, and takes its hit as the signal for the strike and a
 * first explosion. A counter that is empty until then adds three more at random spots.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A star grows over the target, shrinks, and is gone in a blast.
struct EffectImpactEnergyBlast : Effect {
    static constexpr Kind Star =
        Kind("EnergyBlastStar1Sheet", 273, 272).lives(37).hits().moves([](Particle& p) {
            const int shrinks = p.age - 17;
            // Grows from 0.2 to full size at age 16, holds it at 17, then loses 0.05 a step. At
            // 37, the end of its life, the size would be 1 - 0.05 * 20 = 0.
            p.scale(shrinks > 0 ? 1 - 0.05 * shrinks : std::min(0.2 + 0.05 * p.age, 1.));
            if (shrinks > 0) p.rotation += 15;
        });
    static constexpr Kind Explosion = Kind("EnergyBlastExplosionSheet", 339, 465).frames("0-4", 3);
    Blow blow{0xFF0000, 0.02, 0xFFFF66};
    Spawns explosions{0, 3};

    void begin() override { put(Star, stage.front, target.middle()).scale(0.2); }
    void frame() override {
        onHit([&] {
            blow.strike();
            put(Explosion, stage.front, target.middle());
            explosions.start(3);
            // Follows start(), and puts off the first of the three further explosions.
            explosions.wait = 2;
        });
        if (explosions.due()) put(Explosion, stage.front, target.spot());
    }
};

static const Moves here{{"EnergyBlast", cast<EffectImpactEnergyBlast>}};

}  // namespace tamlings::battle
