#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A screwdriver turns itself into the target, which sees stars.
struct EffectImpactScrewdriver : Effect {
    static constexpr Kind Driver = Kind("ScrewdriverSheet", 64, 236).foot().moves([](Particle& p) {
        static constexpr float turn[] = {1, 0.5, -0.5, -1, -0.5, 0.5};
        p.scaleX = turn[p.age % 6];
    });
    static constexpr Kind Star = Kind("ScrewdriverStarSheet", 58, 58);
    Tint tint{0xFF0000};
    Shake shaken{target, {-2, 2}, {-2, 2}};

    Script play() override {
        Particle& driver = put(Driver, target.back, 0, -target.height - 150);
        co_await tween(driver, 0.25, {.y = -target.height});
        shaken.start(15);
        for (int i = 0; i < 5; ++i)
            flyOff(put(Star, stage.front, target.x + real(-50, 50), target.middle().y));
        tint.alpha = 0.8;
        tween(tint, 0.5, {.alpha = 0}, {.ease = Ease::SineIn});
        tween(driver, 0.5, {.y = -0.3f * target.height});
        co_await tween(target, 0.5, {.scaleY = 0.6});
        springBack(0.3);
        co_await tween(driver, 0.2, {.alpha = 0});
        driver.dead = true;
    }
};

static const Moves here{{"Screwdriver", cast<EffectImpactScrewdriver>}};

}  // namespace tamlings::battle
