#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Clouds gather over the target, and lightning strikes out of them.
struct EffectImpactThunderstorm : Effect {
    static constexpr Kind Bolt =
        Kind("ThunderstormLightningSheet", 407, 424).frames("0-4", 2).corner(-203, 0);
    static constexpr Kind Cloud =
        Kind("ThunderstormCloudSheet", 469, 110).frames("0-2", 2).holds().corner(-234, 55).scenery();
    Tint tint{0xFFFFFF}, flash{stage.front, 0xFFFFFF, 0.5};
    Shake screen{{-5, 5}, {0, 5}};
    Spawns bolts{5, 3}, clouds{3, 2};

    // The layer grows with each bolt: at its upper edge the clouds would be out of sight.
    Particle& add(const Kind& kind, double x, double slim) {
        Particle& p = put(kind, stage.front, target.x + real(-x, x), -stage.height - 50).mirror(coin());
        p.scaleX *= real(slim, slim + 0.5);
        p.scaleY = real(0.7, 1.2);
        return p;
    }
    Script play() override {
        tint.blinks(0.6);
        co_await until([this] { return quiet(); });
        tint.alpha = 0;
        for (auto& cloud : particles) tween(*cloud, 0.3, {.alpha = 0});
        co_await seconds(0.6);
    }
    void frame() override {
        sweep([&](Particle&) { tint.blink(); });
        if (bolts.due()) {
            screen.startNow(15);
            flash.alpha = 0.8;
            add(Bolt, 60, 0.3).under().rotation = real(-30, 30);
        }
        if (clouds.due()) add(Cloud, 80, 0.7);
    }
};

static const Moves here{{"Thunderstorm", cast<EffectImpactThunderstorm>}};

}  // namespace tamlings::battle
