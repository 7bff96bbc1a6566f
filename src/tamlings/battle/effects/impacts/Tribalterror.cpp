/*
 * Skulls leave the caster at different heights and steady speeds; nothing in their flight looks at
 * the target's place.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Five skulls drift to the target; where they end, they strike.
struct EffectImpactTribalterror : Effect {
    // The list has 4 + 3 + 3 + 3 = 13 frames, places 0 to 12, so a hit at 13 comes when they have
    // run out.
    static constexpr Kind Skull =
        Kind("TribalterrorSheet", 45, 47).frames("0-3,2-0,1-3,2-0", 6).hits(13).moves([](Particle& p) {
            p.x += p.vx;
            p.bob(2);
        });
    Blow blow{0xFF0000};
    Spawns skulls{5, 3};

    void frame() override {
        onHit([&] { blow.strike(); });
        if (skulls.due())
            put(Skull, stage.front, caster.x, caster.y - real(0, caster.height))
                .fling(whole(4, 7) * way, 0, 0)
                .phase = real(0, 1);
    }
};

static const Moves here{{"Tribalterror", cast<EffectImpactTribalterror>}};

}  // namespace tamlings::battle
