#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Small splashes run round the target's feet two and a half times; then a large one rises.
struct EffectImpactSplashzone : Effect {
    static constexpr Kind Splash = Kind("SplashzoneSheet", 307, 312).frames("0-7", 2).hits(5).foot();
    const Kind& splash;
    Tint tint, flash;
    Spawns splashes{21, 2};

    explicit EffectImpactSplashzone(const Kind& splash = Splash, Shade colour = 0x6633CC)
        : splash(splash), tint(colour, 0.1), flash(stage.front, colour, 0.05) {}
    Script play() override {
        co_await until([this] { return quiet(); });
        put(splash, target.outerFront, 0, 10);
    }
    void frame() override {
        if (splashes.due()) {
            const double angle = splashes.left % 8 * M_PI / 4, y = 15 * std::sin(angle) - 5;
            put(splash, target.around(y), 90 * std::cos(angle), y).scale(0.5);
        }
        onHit([&](Particle& p) {
            if (p.scaleX < 1)
                tint.alpha = 0.5;
            else
                flash.alpha = 0.9;
        });
    }
};

struct EffectImpactWaterdance : EffectImpactSplashzone {
    static constexpr Kind Dancer = Kind(Splash).of("WaterdanceSheet");
    EffectImpactWaterdance() : EffectImpactSplashzone(Dancer, {0x0000FF, 0x58E7AE}) {}
};

static const Moves here{{"Splashzone", cast<EffectImpactSplashzone>, {.soundFrom = 100}},
                        {"Waterdance", cast<EffectImpactWaterdance>, {.soundFrom = 100}}};

}  // namespace tamlings::battle
