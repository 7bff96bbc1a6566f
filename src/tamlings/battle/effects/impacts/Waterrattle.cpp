/*
 * Sends up splashes at intervals, each with five drops of spray, while frame() turns their hits
 * into a blue tint and a shake of the target. The screen shakes when a splash starts, not when it
 * hits.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Four splashes rise before the target, and spray.
struct EffectImpactWaterrattle : Effect {
    // The list runs up to picture 4 and back, and entries 1 and 7 are both picture 1.
    static constexpr Kind Splash =
        Kind("WaterrattleSplashSheet", 441, 274).frames("0-4,3-0", 2).hits("1,7").foot();
    static constexpr Kind Spray = Kind("WaterrattleSmokeSheet", 127, 118).falls().fadesOut(0.05, 0);
    Tint tint{0x0000FF, 0.1};
    Shake screen, shaken{target};
    Spawns splashes{4, 3};

    void frame() override {
        onHit([&] {
            shaken.startNow(20);
            tint.alpha = 0.6;
        });
        if (splashes.due()) {
            screen.startNow(20);
            // Shared with the spray, so that the drops start within 25 of their splash.
            const double x = real(-100, 100);
            put(Splash, target.front, x, real(0, 20)).scale(real(0.6, 1));
            for (int i = 0; i < 5; ++i)
                put(Spray, target.outerFront, x + real(-25, 25), real(0, 20))
                    .scale(real(0.4, 1))
                    .fling(whole(-2, 1), whole(-2, 1), 0.8, whole(5, 9) * sign());
        }
    }
};

static const Moves here{{"Waterrattle", cast<EffectImpactWaterrattle>}};

}  // namespace tamlings::battle
