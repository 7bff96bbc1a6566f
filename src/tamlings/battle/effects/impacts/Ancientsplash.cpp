#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Eight tall drops fall on the target, and splash up just as high.
struct EffectImpactAncientsplash : Effect {
    static constexpr Kind Drop = Kind("AncientsplashDropSheet", 67, 402).frames("0-5", 2).foot().hits();
    static constexpr Kind Splash = Kind("AncientsplashSplashSheet", 152, 390).frames("0-5", 3).foot();
    Hurt hurt{0x00CCFF};
    Shake screen;
    Spawns drops{8, 4};

    void frame() override {
        onHit([&](Particle& p) {
            hurt.strike(0.8, 20);
            screen.start(15);
            put(Splash, target.front, p.x, 20);
        });
        if (drops.due()) put(Drop, target.front, real(-150, 150), 20);
    }
};

static const Moves here{{"Ancientsplash", cast<EffectImpactAncientsplash>}};

}  // namespace tamlings::battle
