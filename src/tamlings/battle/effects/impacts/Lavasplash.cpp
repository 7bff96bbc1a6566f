/*
 * begin() lays a crater at the target's feet, and frame() throws bursts of smoke out of it, some
 * of them with a fountain of lava. Each hit shakes the target.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A crater opens under the target, and throws up smoke and lava.
struct EffectImpactLavasplash : Effect {
    static constexpr Kind Crater = Kind("LavaSplashCraterSheet", 248, 40).frames("0-1,2*26,3-4", 3);
    static constexpr Kind Fountain = Kind("LavaSplashLavaSheet", 371, 265).frames("0-4", 3).foot().hits();
    static constexpr Kind Smoke = Kind("LavaSplashSmoke3Sheet", 90, 90).falls().fadesOut(0.05, 0);
    Tint tint{{0xFF0000, 0x880000}};
    Shake shaken{target};
    Spawns bursts{25, 3, 9};

    void begin() override {
        tint.blinks(0.6);
        put(Crater, stage.back, target.feet());
    }
    void frame() override {
        // The crater is itself one particle, so the blinking needs at least one more beside it.
        if (particles.size() > 1) tint.blink();
        onHit([&] { shaken.startNow(15); });
        if (bursts.due()) {
            // left runs from 24 down to 0 here, so seven of the 25 bursts (24, 20, 16 and so on to
            // 0) bring a fountain.
            if (bursts.left % 4 == 0) put(Fountain, target.outerFront, real(-75, 75), 20).scale(real(0.5, 1));
            for (int i = 0; i < 5; ++i)
                put(Smoke, target.outerFront, real(-124, 124), real(-10, 10))
                    .scale(real(0.4, 1))
                    .fling(whole(-2, 1), whole(-2, 1), 0.8, whole(5, 9) * sign());
        }
    }
};

static const Moves here{{"Lavasplash", cast<EffectImpactLavasplash>}};

}  // namespace tamlings::battle
