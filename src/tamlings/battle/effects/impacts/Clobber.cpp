/*
 * Blows are put on the target by a counter, and the target trembles for as long as a particle is
 * left.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Fifteen blows burst all over the trembling target.
struct EffectImpactClobber : Effect {
    static constexpr Kind Hit = Kind("ClobberSheet", 175, 174).frames("0-8", 2).hits("3,7");
    Tint tint{0xFFFFFF, 0.1};
    Spawns blows{15, 3};

    void frame() override {
        if (blows.due()) put(Hit, target.outerFront, target.opaque());
        // With no particles the range is 0 to 0, which puts the sprite back in place.
        const int by = particles.empty() ? 0 : 2;
        target.sprite.shake(whole(-by, by), whole(-by, by));
        onHit([&] { tint.alpha = 0.6; });
    }
};

static const Moves here{{"Clobber", cast<EffectImpactClobber>}};

}  // namespace tamlings::battle
