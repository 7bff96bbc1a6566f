/*
 * Cinders are put above the target's head at random places, sizes and spins, and fall until their
 * own goal. Each hit lights the tint again, so a quick series keeps the target red.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Sixteen cinders drop on the target and go out.
struct EffectImpactCinders : Effect {
    static constexpr Kind Cinder =
        Kind("CindersSheet", 40, 34).oneOf("0-2").fadesIn(0.2).plunges(20).through([] {
            // A constexpr Kind can't keep a vector with heap memory, so it holds a function that
            // builds the filters.
            return std::vector{Filter::innerGlow(0x4CFFFF00, 15), Filter::glow(0x66FF0000, 8, 4)};
        });
    Tint tint{{0xFF0000, 0x660000}, 0.1};
    Spawns cinders{16, 4, 2};

    void frame() override {
        if (cinders.due())
            put(Cinder, target.outerFront, whole(-50, 50), -target.height - 80)
                .scale(real(1, 1.6))
                .fling(0, 3.6, 1.6, whole(5, 15) * sign())
                .goal.y = whole(-49, -20);
        onHit([&] { tint.alpha = 0.6; });
    }
};

static const Moves here{{"Cinders", cast<EffectImpactCinders>}};

}  // namespace tamlings::battle
