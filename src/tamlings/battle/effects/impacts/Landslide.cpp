/*
 * Eleven layers of rocks drop onto the target and are then flung off together. play() waits until
 * frame() has launched the last layer and the landing tint has faded, then flashes, shakes and
 * sets blown. That flag switches frame() from letting the rocks lie to letting them fall and fade.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Rocks bury the target layer upon layer, and are blown away.
struct EffectImpactLandslide : Effect {
    static constexpr Kind Rock = Kind("LandslideRockSheet", 47, 30).oneOf("0-4").moves([](Particle& p) {
        // Once done is set, land() is not called again and the rock lies still.
        if (!p.done) p.hit = p.done = p.land();
    });
    Tint tint{0x663300, 0.2}, flash{stage.front, {0xFFFFFF, 0x000000}, 0.3};
    Shake screen{{-5, 5}, {0, 5}}, shaken{target};
    Spawns layers{11, 2};
    bool blown = false;

    Script play() override {
        co_await until([this] { return !layers.left && tint.alpha <= 0; });
        co_await seconds(0.5);
        flash.alpha = 1;
        screen.start(15);
        shaken.start(20);
        for (auto& rock : particles) rock->fling(std::trunc(real(-20, 20)), std::trunc(real(-20, 20)), 0);
        blown = true;
    }
    void frame() override {
        sweep([&](Particle& p) {
            if (p.hit) tint.alpha = 0.8;
            if (!blown) return;
            p.fall();
            p.fade(0.05);
        });
        if (layers.due())
            for (int i = 0; i < 15; ++i) {
                Particle& rock = put(Rock, stage.front, target.x + real(-100, 100), -stage.top.height())
                                     .scale(real(0.7, 1))
                                     .fling(0, 20, 4, whole(-10, 0));
                rock.rotation = real(-10, 10);
                // left has already gone down: the first layer sees 10 and lands at target.y, the
                // last sees 0 and lands 200 higher.
                rock.goal.y = std::trunc(target.y - 20 * (10 - layers.left));
            }
    }
};

static const Moves here{{"Landslide", cast<EffectImpactLandslide>}};

}  // namespace tamlings::battle
