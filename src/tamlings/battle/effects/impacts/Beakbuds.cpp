/*
 * Dives a beak at the target's feet, and its hit starts the bursts of buds that frame() then
 * throws up. Hits by the buds themselves renew the tint.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A great beak dives at the target's feet, and buds burst out of the ground.
struct EffectImpactBeakbuds : Effect {
    static constexpr Kind Beak =
        Kind("BeakbudsSheet", 531, 210).frames("0-1", 2, 3).loops().rightEnd().flies(50);
    static constexpr Kind Bud = Kind("BeakbudsExplosionSheet", 53, 44).oneOf("0-6").drops();
    Tint tint{0xFFFFFF, 0.2};
    // Starts with none left; the beak's hit asks for four, which at five buds each makes twenty.
    Spawns bursts{0, 2};

    void begin() override {
        // Flips the picture across its own length when way is -1, as aim() has set its direction.
        put(Beak, stage.front, caster.x, -stage.top.height()).aim(target.feet()).scaleY = way;
    }
    void frame() override {
        if (bursts.due()) {
            for (int i = 0; i < 5; ++i) {
                Particle& bud = hop(Bud, 16, 26);
                bud.vx = real(-10, 10);
                bud.gravity = 2;
            }
            tint.alpha = 0.8;
        }
        onHit([&](Particle& p) {
            if (p.is(Beak))
                bursts.start(4);
            else
                tint.alpha = 0.8;
        });
    }
};

static const Moves here{{"Beakbuds", cast<EffectImpactBeakbuds>}};

}  // namespace tamlings::battle
