/*
 * Shakes the target hard and then gently, while frame() reads the hard shake's remaining time to
 * choose between reddening and fading.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// The target trembles, and gets red with rage.
struct EffectImpactEnrage : Effect {
    Tint tint{0xFF0000};
    Shake wild{target, {-3, 3}, {-3, 3}}, gentle{target, {-1, 1}, {-1, 1}};

    Script play() override {
        wild.start(45);
        co_await frames(44);
        // Sixteen frames fit the fade: 0.8 / 0.05 = 16.
        gentle.start(16);
    }
    void frame() override {
        if (wild.left > 1)
            tint.alpha = std::min(exact(tint.alpha + 0.02), 0.8f);
        else
            tint.fade(0.05);
    }
};

static const Moves here{{"Enrage", cast<EffectImpactEnrage>, {.pictures = false}}};

}  // namespace tamlings::battle
