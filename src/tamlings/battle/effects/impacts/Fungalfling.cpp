#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Mushrooms are flung up from the ground round the target's feet.
struct EffectImpactFungalfling : Effect {
    static constexpr Kind Mushroom = Kind("FungalFlingSheet", 45, 42).oneOf("0-7").drops();
    Tint tint{0xFFFFFF, 0.2};
    Spawns throws{25, 2};

    void frame() override {
        if (throws.due()) {
            for (int i = 0; i < 2; ++i) hop(Mushroom, 16, 26);
            tint.alpha = 0.8;
        }
        onHit([&] { tint.alpha = 0.8; });
    }
};

static const Moves here{{"Fungalfling", cast<EffectImpactFungalfling>}};

}  // namespace tamlings::battle
