/*
 * Drops appear round the target at the spawner's pace, and a hit from one of them deepens the
 * green tint.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Drops of poison rise from the ground, swaying, and burst.
struct EffectImpactNaturespoison : Effect {
    static constexpr Kind Drop =
        Kind("NaturespoisonSheet", 45, 47).frames("0-3", 3, 46).fadesIn(0.2).hits().moves([](Particle& p) {
            p.sway(3);
            // Smaller y is higher up, so taking 2 away at a move lifts the drop.
            p.y -= 2;
        });
    Tint tint{0x339966, 0.1};
    Spawns drops{8, 6};

    void frame() override {
        if (drops.due()) put(Drop, target.outerFront, whole(-70, 70)).phase = real(0, 3);
        onHit([&] { tint.alpha = 0.6; });
    }
};

static const Moves here{{"Naturespoison", cast<EffectImpactNaturespoison>}};

}  // namespace tamlings::battle
