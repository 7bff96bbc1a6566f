#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A great slash presses the target flat, and the ground bursts under it.
struct EffectImpactBacklash : Effect {
    static constexpr Kind Slash = Kind("BacklashSheet", 774, 519).frames("0-4", 3).hits(3).fadesOut(0.1, 14);
    static constexpr Kind Burst = Kind("BacklashExplosionSheet", 731, 239).foot(0, 20);
    Tint tint{0xFF0000, 0.2}, flash{stage.front, 0xFFFFFF, 0.5};
    Shake screen{{-5, 5}, {0, 5}};

    Script play() override {
        Particle& slash =
            put(Slash, target.front, -way * target.width / 2, -target.height / 2 - 100).mirror(way > 0);
        co_await hit(slash);
        tint.alpha = 1;
        flash.alpha = 0.8;
        screen.start(15);
        burst();
        tween(target, 0.1, {.scaleY = 0.2}, {.ease = Ease::SineIn});
        co_await springBack(0.6, 0.5);
    }
    Script burst() {
        Particle& burst = put(Burst, stage.front, target.x, target.y + 20);
        burst.scaleX = 0.2;
        co_await tween(burst, 0.5, {.scale = 2, .alpha = 0});
        remove(burst);
    }
};

static const Moves here{{"Backlash", cast<EffectImpactBacklash>}};

}  // namespace tamlings::battle
