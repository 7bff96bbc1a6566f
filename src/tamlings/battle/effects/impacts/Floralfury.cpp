/*
 * Releases petals in pairs to the left of the target and lets them drift across it, with a tint
 * and a shake of the screen on each hit.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A storm of petals sweeps over the target.
struct EffectImpactFloralfury : Effect {
    static constexpr Kind Petal =
        Kind("FloralfurySheet", 198, 191).oneOf("0-13").fadesIn(0.2).moves([](Particle& p) {
            // The drift is to the right whatever way is, which is why frame() starts the petals
            // 150 beyond the target's left edge.
            p.x += real(20, 30);
            p.bob(3);
            p.rotation += p.spin;
            p.passes(100);
        });
    Tint tint{{0xFF0000, 0x660000}, 0.1};
    Shake screen{{-5, 5}, {0, 5}};
    Spawns petals{30, 2};

    void frame() override {
        onHit([&] {
            tint.alpha = 0.6;
            screen.startNow(10);
        });
        // 30 rounds of two make 60 petals.
        if (petals.due())
            for (int i = 0; i < 2; ++i) {
                Particle& petal = put(Petal, coin() ? target.front : target.back, -target.width / 2 - 150,
                                      -real(0, target.height + 150));
                petal.scale(real(0.3, 0.8)).rotation = whole(0, 359);
                petal.spin = whole(3, 9) * sign();
            }
    }
};

static const Moves here{{"Floralfury", cast<EffectImpactFloralfury>}};

}  // namespace tamlings::battle
