/*
 * The script throws out all forty rocks in one go and then lifts the dark, while frame() keeps the
 * tint pulsing as long as particles remain.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// It gets dark, and rocks rain down on the target's side of the stage.
struct EffectImpactRattlerocks : Effect {
    static constexpr Kind Rock = Kind("RattlerocksSheet", 66, 51).oneOf("0-7").falls(0);
    Tint tint{{0xFF0000, 0x660000}}, night{stage.front, 0x000000};
    Shake screen;

    Script play() override {
        night.alpha = 1;
        co_await frames(5);
        screen.start(30);
        // Starting heights spread over 1.25 stage heights, so rocks made in the same frame still
        // come down one after another.
        for (int i = 0; i < 40; ++i)
            put(Rock, stage.front, real(0, 0.5) * stage.width * way, -real(0, 1.25) * stage.height)
                .fling(real(-2, 2), real(5, 15), 1, whole(-5, 5));
        co_await fade(night.alpha, -0.1);
    }
    void frame() override {
        if (tint.alpha <= 0 && !particles.empty()) tint.alpha = 1;
        tint.fade(0.15);
    }
};

static const Moves here{{"Rattlerocks", cast<EffectImpactRattlerocks>}};

}  // namespace tamlings::battle
