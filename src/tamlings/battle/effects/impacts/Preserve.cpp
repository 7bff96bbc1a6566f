/*
 * play() squashes the target to a fifth of its rest height and lets it spring back. frame() throws
 * three sparkles at each burst, and runs the tint and the sweep itself.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// The target springs up, and golden sparkles burst out of it.
struct EffectImpactPreserve : Effect {
    static constexpr Kind Sparkle = Kind("RejuvenateSparkleSheet", 23, 23)
                                        .oneOf("0-2")
                                        .fadesIn(0.2, 0.8)
                                        .fadesOut(0.2, 39)
                                        .moves([](Particle& p) {
                                            p.fall();
                                            // Gold shows on two moves out of four: ages 1 and 2
                                            // are gold, 3 and 4 plain, 5 and 6 gold again.
                                            const float gold = p.age % 4 == 1 || p.age % 4 == 2 ? 0.7 : 0;
                                            p.color = ColorTransform::tint(0xFFD19D1E, gold);
                                        });
    Tint tint{0xD19D1E};
    Spawns bursts{10, 2};

    Script play() override {
        tint.alpha = 0.8;
        target.scaleY = 0.2f * target.restY;
        co_await springBack(1.75);
    }
    void frame() override {
        // A tint that has run out starts again at 1 while sparkles remain, so at 0.1 a frame it
        // flashes about every ten frames.
        if (tint.alpha <= 0 && !particles.empty()) tint.alpha = 1;
        tint.fade(0.1);
        // Has to come before the return, as sparkles outlive the last burst.
        sweep();
        if (!bursts.due()) return;
        for (int i = 0; i < 3; ++i)
            put(Sparkle, stage.front, target.spot()).fling(real(-4, 4), real(-14, -7), 0.5, whole(-10, 10));
    }
};

static const Moves here{{"Preserve", cast<EffectImpactPreserve>}};

}  // namespace tamlings::battle
