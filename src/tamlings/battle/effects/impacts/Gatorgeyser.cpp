#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Water bursts up along the ground under the target, in clouds of spray.
struct EffectImpactGatorgeyser : Effect {
    static constexpr Kind Splash = Kind("GatorgeyserSplashSheet", 435, 462).frames("0-6", 5).foot();
    static constexpr Kind Spray = Kind("GatorgeyserSmokeSheet", 127, 118).falls().fadesOut(0.05, 0);
    Tint tint{0x0000FF, 0.1};
    Shake screen, shaken{target};
    Spawns splashes{8, 3};

    void frame() override {
        sweep();
        if (splashes.due()) {
            tint.alpha = 0.6;
            screen.startNow(20);
            shaken.startNow(20);
            const double x = real(-150, 150);
            put(Splash, target.front, x, real(0, 20)).scale(real(0.6, 1));
            for (int i = 0; i < 5; ++i)
                put(Spray, target.outerFront, x + real(-25, 25), real(0, 20))
                    .scale(real(0.4, 1))
                    .fling(whole(-2, 1), whole(-2, 1), 0.8, whole(5, 9) * sign());
        }
    }
};

static const Moves here{{"Gatorgeyser", cast<EffectImpactGatorgeyser>}};

}  // namespace tamlings::battle
