#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Mushrooms are flung up from the ground round the target's feet.
struct EffectImpactFungalfling : Effect {
    static constexpr Kind Mushroom = Kind("FungalFlingSheet", 45, 42).oneOf("0-7").drops();
    Tint tint{0xFFFFFF, 0.2};
    Spawns throws{25, 2};

    void frame() override {
        if (throws.due())
            for (int i = 0; i < 2; ++i) {
                const double angle = real(0, 2 * M_PI), y = std::sin(angle) * real(0, 5) - 10;
                Particle& p = put(Mushroom, target.around(y + 10), std::cos(angle) * real(0, 70), y);
                p.fling(real(-3, 3), real(-26, -16), 0.9, whole(-10, 10)).rotation = whole(0, 359);
                p.phase = y;
                tint.alpha = 0.8;
            }
        onHit([&] { tint.alpha = 0.8; });
    }
};

static const Moves here{{"Fungalfling", cast<EffectImpactFungalfling>}};

}  // namespace tamlings::battle
