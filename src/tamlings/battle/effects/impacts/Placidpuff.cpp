/*
 * Each puff strikes the target in the same frame in which it is put there, without waiting for a
 * hit.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Soft puffs burst on the target.
struct EffectImpactPlacidpuff : Effect {
    static constexpr Kind Puff = Kind("PlacidpuffSheet", 276, 276).frames("0-4", 3);
    Hurt hurt{0xFFFFFF, 0.03};
    Spawns puffs{5, 4};

    void frame() override {
        // Stands before the early return, so it also runs when no puff is due.
        sweep();
        if (!puffs.due()) return;
        hurt.strike(0.8, 20);
        put(Puff, target.front, target.opaque());
    }
};

static const Moves here{{"Placidpuff", cast<EffectImpactPlacidpuff>}};

}  // namespace tamlings::battle
