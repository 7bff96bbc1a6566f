/*
 * Drops five raindrops whenever a spawn is due, and turns each landing into a splash that renews
 * the tint and the shake.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Rain drives across the target.
struct EffectImpactStorm : Effect {
    static constexpr Kind Drop = Kind("StormWaterSheet", 8, 42).fadesIn(0.2).plunges();
    static constexpr Kind Splash = Kind("StormSplashSheet", 34, 16).frames("0-4", 3);
    Tint tint{0x0000FF, 0.3};
    Shake shaken{target, {-6, 5}, {-3, 2}};
    Spawns rain{25, 2};

    void frame() override {
        onHit([&](Particle& p) {
            shaken.startNow(15);
            tint.alpha = 0.6;
            put(Splash, stage.front, p.at());
        });
        if (rain.due())
            for (int i = 0; i < 5; ++i) {
                // A drop starts as far to the side as it starts up, and both its speeds are equal,
                // so it falls at 45 degrees. With a target 100 high and way 1, it starts 300 above
                // and about 300 to the left.
                const double high = target.height + 200, speed = real(20, 25);
                Particle& drop =
                    put(Drop, stage.front, target.x + whole(-150, 149) - high * way, target.y - high);
                drop.scale(real(0.6, 1)).fling(speed * way, speed, 0).rotation = -45 * way;
                drop.goal.y = std::trunc(target.y + real(-20, 20));
            }
    }
};

static const Moves here{{"Storm", cast<EffectImpactStorm>}};

}  // namespace tamlings::battle
