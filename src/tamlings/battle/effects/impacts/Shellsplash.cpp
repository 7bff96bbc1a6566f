#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Twenty shells fall round the target, and splash.
struct EffectImpactShellsplash : Effect {
    static constexpr Kind Shell = Kind("ShellsplashRockSheet", 47, 30).oneOf("0-4").fadesIn(0.1).plunges();
    static constexpr Kind Splash = Kind("ShellsplashExplosionSheet", 166, 166).frames("0-4", 3);
    Hurt hurt{0xFFFFFF};
    Spawns shells{20, 3};

    void frame() override {
        onHit([&](Particle& p) {
            hurt.strike(0.8, 20);
            put(Splash, stage.front, p.at());
        });
        if (shells.due())
            put(Shell, stage.front, target.x + real(-175, 175), target.y - target.height - 100)
                .fling(0, 5, 0.9, whole(5, 9) * sign())
                .goal.y = target.y + whole(-10, 9);
    }
};

static const Moves here{{"Shellsplash", cast<EffectImpactShellsplash>}};

}  // namespace tamlings::battle
