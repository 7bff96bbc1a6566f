/*
 * Lets flakes sink round the target from frame(), and turns each one that dies into three stones.
 * The sweep tints the target at the death of a flake or a stone alike.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Flakes sink round the target, and burst into stones.
struct EffectImpactBarrage : Effect {
    static constexpr Kind Flake =
        Kind("BarrageFlakeSheet", 327, 346).fadesIn(0.2).fadesOut(0.1, 45).moves([](Particle& p) {
            p.sway(3);
            p.y += 2;
            p.rotation += 5;
        });
    static constexpr Kind Stone = Kind("BarrageRockSheet", 41, 40).oneOf("0-1").falls(0).fadesOut(0.02, 0);
    Tint tint{0x3EC0C9, 0.1};
    Spawns flakes{15, 4};

    void scatter(const Particle& flake) {
        for (int i = 0; i < 3; ++i) {
            // Uses the flake's own layer, since its x and y are measured in that layer.
            put(Stone, *flake.parent(), flake.x, flake.y)
                .scale(real(0.6, 1))
                .fling(real(-10, 10), real(-15, -5), 0.8, std::trunc(real(-15, 15)));
        }
    }
    void frame() override {
        // As left counts down, odd and even send the flakes in front and behind in turn.
        if (flakes.due())
            put(Flake, flakes.left % 2 ? target.outerFront : target.outerBack, whole(-70, 69), -target.height)
                .scale(0.2);
        sweep([&](Particle& p) {
            if (!p.dead) return;
            tint.alpha = 0.6;
            // Without this test dying stones would scatter more stones without end.
            if (p.is(Flake)) scatter(p);
        });
    }
};

static const Moves here{{"Barrage", cast<EffectImpactBarrage>}};

}  // namespace tamlings::battle
