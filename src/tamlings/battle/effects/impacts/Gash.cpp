/*
 * Each due slash is put half the target's height above its origin at a random whole angle, and
 * each hit sets the tint's alpha to 0.8.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Five slashes cut across the target's middle.
struct EffectImpactGash : Effect {
    static constexpr Kind Slash = Kind("GashSheet", 130, 232).frames("6-0", 1).hits(3);
    Tint tint{0xFFFFFF, 0.1};
    Spawns slashes{5, 4};

    void frame() override {
        if (slashes.due()) put(Slash, target.front, 0, -target.height / 2).rotation = whole(0, 359);
        onHit([&] { tint.alpha = 0.8; });
    }
};

static const Moves here{{"Gash", cast<EffectImpactGash>}};

}  // namespace tamlings::battle
