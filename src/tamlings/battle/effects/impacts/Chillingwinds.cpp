/*
 * Puts a single whirlwind in front of the target when the effect begins, then just waits for its
 * hit. The moment of that hit belongs to the Whirl kind, so frame() counts nothing; the blast
 * names no hit, so it sets off nothing further.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A whirlwind gathers over the target, and blasts the ground under it.
struct EffectImpactChillingwinds : Effect {
    static constexpr Kind Whirl =
        Kind("ChillingwindsSheet", 694, 476).frames("0-3,3-0", 3, 12).hits(7).fadesIn(0.1).fadesOut(0.1, 33);
    static constexpr Kind Blast = Kind("ChillingwindsExplosionSheet", 878, 470).frames("0-2", 3);
    Blow blow{0xFF0000};

    void begin() override { put(Whirl, stage.front, target.x, target.y - target.height); }
    void frame() override {
        onHit([&] {
            blow.strike();
            put(Blast, stage.front, target.feet());
        });
    }
};

static const Moves here{{"Chillingwinds", cast<EffectImpactChillingwinds>}};

}  // namespace tamlings::battle
