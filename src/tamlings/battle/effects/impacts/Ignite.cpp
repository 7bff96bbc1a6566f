/*
 * Puts three flames in turn on alternate sides of the target; each creeps upwards and flips to and
 * fro as it plays. The target turns red whenever a flame shows its picture 4.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Three flames flicker up at the target's feet.
struct EffectImpactIgnite : Effect {
    static constexpr Kind Flame =
        Kind("IgniteSheet", 130, 243)
            .frames("0-4,3,5,3,5-3,5,3-4,3-0", 2)
            .foot()
            .moves([](Particle& p) {
                p.y -= 0.5;
                if (p.age % 2 == 0) p.mirror();
            })
            .through([] {
                return std::vector{Filter::glow(0xFFFFFF00, 15, 1), Filter::blur(3)};
            });
    Tint tint{0xFF0000, 0.1};
    Spawns flames{3, 7, 2};

    void frame() override {
        if (flames.due())
            put(Flame, target.outerFront, (flames.left % 2 ? -1 : 1) * whole(20, 59), whole(0, 9))
                .scale(real(0.7, 1));
        sweep([&](Particle& p) {
            // Looks up the picture, since frame only counts places in the order; picture 4 comes
            // up three times in it.
            if (!p.dead && p.kind.order.picture[p.frame] == 4) tint.alpha = 0.8;
        });
    }
};

static const Moves here{{"Ignite", cast<EffectImpactIgnite>}};

}  // namespace tamlings::battle
