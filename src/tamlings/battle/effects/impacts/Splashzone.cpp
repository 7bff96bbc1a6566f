#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Small splashes run round the target's feet two and a half times; then a large one rises.
struct EffectImpactSplashzone : Effect {
    static constexpr Kind Splash = Kind("SplashzoneSheet", 307, 312).frames("0-7", 2).hits(5).foot();
    Tint tint{0x6633CC, 0.1}, flash{stage.front, 0x6633CC, 0.05};
    Spawns splashes{21, 2};

    Script play() override {
        co_await until([this] { return quiet(); });
        co_await hit(put(Splash, target.outerFront, 0, 10));
        flash.alpha = 0.9;
    }
    void frame() override {
        if (splashes.due()) {
            const double angle = splashes.left % 8 * M_PI / 4, y = 15 * std::sin(angle) - 5;
            put(Splash, target.around(y), 90 * std::cos(angle), y).scale(0.5);
        }
        sweep([&](Particle& p) {
            if (p.hit && p.scaleX < 1) tint.alpha = 0.5;
        });
    }
};

static const Moves here{{"Splashzone", cast<EffectImpactSplashzone>, {.soundFrom = 100}}};

}  // namespace tamlings::battle
