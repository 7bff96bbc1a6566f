#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// The target vanishes in clouds and smoke, and comes back.
struct EffectImpactMistyeyed : Effect {
    static constexpr Kind Cloud = Kind("MistyeyedCloudSheet", 464, 296).frames("0-6", 3).hits(3);
    Tint tint{0xFFFFFF}, flash{stage.front, 0xFFFFFF};
    Shake screen;
    Spawns clouds{3, 3}, smoke{4, 3};

    Script play() override {
        co_await until([this] { return quiet(); });
        co_await tween(target.picture, 0.5, {.alpha = 1});
    }
    void frame() override {
        tint.fade(0.1);
        flash.fade(0.4);
        if (clouds.due()) put(Cloud, target.outerFront, 0, -50).rotation = 135 * clouds.left;
        if (smoke.due()) {
            for (int i = 0; i < 2; ++i)
                put(Cloud, target.outerFront, target.opaque()).scale(real(0.2, 0.6)).alpha = real(0.4, 0.7);
            screen.start(15);
            target.picture.alpha = std::max(target.picture.alpha - 0.3f, 0.f);
        }
        sweep([&](Particle& p) {
            if (p.hit) flash.alpha = tint.alpha = 0.6;
        });
        screen.step();
    }
};

static const Moves here{
    {"Mistyeyed", cast<EffectImpactMistyeyed>},
};

}  // namespace tamlings::battle
