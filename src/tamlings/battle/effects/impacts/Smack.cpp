/*
 * Puts one hand before the target at the start and sets the tint to 0.8 when the hand's hit comes.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A hand smacks the target.
struct EffectImpactSmack : Effect {
    static constexpr Kind Hand = Kind("SmackSheet", 199, 153).frames("0-5", 2).hits(2);
    Tint tint{0xFFFFFF, 0.1};

    // For a target 100 high, y is 24 - 50 = -26.
    void begin() override { put(Hand, target.outerFront, -40, 24 - target.height / 2); }
    void frame() override {
        onHit([&] { tint.alpha = 0.8; });
    }
};

static const Moves here{{"Smack", cast<EffectImpactSmack>, {.soundFrom = 200}}};

}  // namespace tamlings::battle
