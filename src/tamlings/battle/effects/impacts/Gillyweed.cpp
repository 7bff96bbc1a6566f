/*
 * Each due tuft is put on the target with a random size, angle and spin, and a hit lights the
 * tint. After that its Kind drives it, turning and shrinking it until it dies.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Tufts of weed spin on the target's body, and shrink away.
struct EffectImpactGillyweed : Effect {
    static constexpr Kind Tuft = Kind("GillyweedSheet", 202, 192)
                                     .frames("0-5,4-3,5", 3)
                                     .holds()
                                     .fadesIn(0.2)
                                     .grows(-0.06)
                                     .hits()
                                     .moves([](Particle& p) {
                                         p.rotation += p.spin;
                                         // The end goes by size, not by the picture list, so a
                                         // tuft put at scale 1.5 outlasts one put at 1.
                                         p.dead = p.scaleX < 0.001f;
                                     });
    Tint tint{0x0000FF, 0.1};
    Spawns tufts{10, 7};

    void frame() override {
        if (tufts.due()) {
            Particle& tuft = put(Tuft, target.outerFront, target.opaque()).scale(real(1, 1.5));
            tuft.rotation = whole(0, 359);
            // At least 1 before the sign, so every tuft turns one way or the other.
            tuft.spin = whole(1, 6) * sign();
        }
        onHit([&] { tint.alpha = 0.6; });
    }
};

static const Moves here{{"Gillyweed", cast<EffectImpactGillyweed>}};

}  // namespace tamlings::battle
