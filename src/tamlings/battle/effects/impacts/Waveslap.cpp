#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Waves slap the target from all four sides; it swells, turns blue, and is gone for a moment.
struct EffectImpactWaveslap : Effect {
    static constexpr Kind Wave = Kind("WaveslapSheet", 279, 169).frames("0-2,0-7", 2).hits(6).leftEnd();
    Tint tint{0x0000FF};
    Shake shaken{target};

    Script play() override {
        shaken.start(15);
        const float x = target.width / 4, y = target.height / 4;
        const Point sides[] = {{x, 0}, {0, y}, {-x, 0}, {0, -y}};
        for (int i = 0; i < 4; ++i) put(Wave, stage.front, target.middle() + sides[i]).rotation = 90 * i;
        tween(tint, 0.5, {.alpha = 1});
        tween(target, 0.5, {.scaleX = 1.3, .scaleY = 1.3});
        co_await hit(*particles[0]);
        // Without blur, which would be slow for something so large, and hardly visible under the blue.
        co_await tween(target.container, 0.3, {.alpha = 0});
        tint.visible = false;
        target.scaleX = target.restX;
        target.scaleY = target.restY;
        co_await tween(target.container, 0.5, {.alpha = 1}, {.delay = 0.1});
    }
};

static const Moves here{{"Waveslap", cast<EffectImpactWaveslap>}};

}  // namespace tamlings::battle
