/*
 * Five rings of different sizes and a heart shrink by the same steps, so the smallest ring reaches
 * zero first. Each lights the tint as it turns inside out, the heart most strongly.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A lotus opens before the target; its rings shrink one after another, turn inside out, and fly apart.
struct EffectImpactLotus : Effect {
    static void shrink(Particle& p, double swells) {
        p.rotation += p.spin;
        if (p.age < 20) return;
        // vy serves as the shrinking step here, not as a speed. It grows each frame, so the ring
        // of size 0.28 passes zero at the 16th step and that of size 1 at the 29th.
        p.scale(p.scaleY - p.vy);
        p.vy += 0.0025f;
        if (p.scaleY >= 0) return;
        // done lets only the first frame below zero count as a hit.
        p.hit = !p.done;
        p.done = true;
        p.scale(p.scaleY - swells);
        p.fade(0.05);
    }
    static constexpr Kind Ring =
        Kind("LotusPetalSheet", 228, 227).fadesIn(0.1).moves([](Particle& p) { shrink(p, 0.1); });
    static constexpr Kind Heart =
        Kind("LotusCenterSheet", 98, 100).fadesIn(0.1).moves([](Particle& p) { shrink(p, 0.2); });
    Tint tint{{0xFFFFFF, 0x000000}, 0.1};

    void begin() override {
        float turn = 3;
        for (const double size : {1., 0.8, 0.6, 0.4, 0.28}) {
            Particle& ring = put(Ring, target.outerFront, 0, -target.height / 2).scale(size);
            ring.rotation = turn > 0 ? 0 : 22.5;
            // exchange() hands over the old turn and stores its opposite, so the spins go 3, -3, 3
            // and so on.
            ring.spin = std::exchange(turn, -turn);
        }
        put(Heart, target.outerFront, 0, -target.height / 2);
    }
    void frame() override {
        onHit([&](Particle& p) { tint.alpha = p.is(Heart) ? 1 : 0.6; });
    }
};

static const Moves here{{"Lotus", cast<EffectImpactLotus>}};

}  // namespace tamlings::battle
