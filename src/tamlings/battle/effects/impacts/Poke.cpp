/*
 * The spawner puts two jabs near the target's middle, and the hit of each lights the white tint.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Two quick jabs.
struct EffectImpactPoke : Effect {
    static constexpr Kind Jab = Kind("PokeSheet", 81, 77).frames("0-4", 2).hits(2);
    Tint tint{0xFFFFFF, 0.1};
    Spawns jabs{2, 11};

    void frame() override {
        // A shift of up to 10 keeps the jabs from looking alike.
        if (jabs.due())
            put(Jab, target.outerFront, whole(-10, 10), whole(-10, 10) - target.height / 2).mirror(way < 0);
        onHit([&] { tint.alpha = 0.5; });
    }
};

static const Moves here{{"Poke", cast<EffectImpactPoke>}};

}  // namespace tamlings::battle
