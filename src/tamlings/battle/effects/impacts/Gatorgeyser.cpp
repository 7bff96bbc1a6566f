/*
 * A due splash calls rise, which shakes the screen and puts one splash with five sprays round the
 * same x, while strike tints and shakes the target. The base effect runs both together.
 * Waterrattle hands its own art and count to the constructor, and calls strike on hits instead, so
 * its blows follow the animation.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Water bursts up along the ground under the target, in clouds of spray.
struct EffectImpactGatorgeyser : Effect {
    static constexpr Kind Splash = Kind("GatorgeyserSplashSheet", 435, 462).frames("0-6", 5).foot();
    static constexpr Kind Spray = Kind("GatorgeyserSmokeSheet", 127, 118).falls().fadesOut(0.05, 0);
    // References, not copies: the Kinds passed in must outlive the effect, as the static constants
    // do.
    const Kind &splash, &spray;
    Tint tint{0x0000FF, 0.1};
    Shake screen, shaken{target};
    Spawns splashes;

    explicit EffectImpactGatorgeyser(const Kind& splash = Splash, const Kind& spray = Spray, int count = 8)
        : splash(splash), spray(spray), splashes(count, 3) {}
    void strike() {
        tint.alpha = 0.6;
        shaken.startNow(20);
    }
    void rise(double wide) {
        screen.startNow(20);
        const double x = real(-wide, wide);
        put(splash, target.front, x, real(0, 20)).scale(real(0.6, 1));
        // Each spray is offset from the splash's own x, so with x at 140 they spread from 115 to
        // 165, past a wide of 150.
        for (int i = 0; i < 5; ++i)
            put(spray, target.outerFront, x + real(-25, 25), real(0, 20))
                .scale(real(0.4, 1))
                .fling(whole(-2, 1), whole(-2, 1), 0.8, whole(5, 9) * sign());
    }
    void frame() override {
        sweep();
        if (!splashes.due()) return;
        strike();
        rise(150);
    }
};

// Four splashes, which strike twice.
struct EffectImpactWaterrattle : EffectImpactGatorgeyser {
    static constexpr Kind Water =
        Kind("WaterrattleSplashSheet", 441, 274).frames("0-4,3-0", 2).hits("1,7").foot();
    static constexpr Kind Mist = Kind(Spray).of("WaterrattleSmokeSheet");
    EffectImpactWaterrattle() : EffectImpactGatorgeyser(Water, Mist, 4) {}
    void frame() override {
        onHit([&] { strike(); });
        if (splashes.due()) rise(100);
    }
};

static const Moves here{{"Gatorgeyser", cast<EffectImpactGatorgeyser>},
                        {"Waterrattle", cast<EffectImpactWaterrattle>}};

}  // namespace tamlings::battle
