#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A claw slashes down, squashes the target, and the ground bursts.
struct EffectImpactSavage : Effect {
    static constexpr Kind Slash = Kind("SavageSheet", 513, 350).frames("0-5", 3).hits(3).fadesOut(0.1, 17);
    static constexpr Kind Burst = Kind("SavageExplosionSheet", 731, 239).foot(0, 20);
    Tint tint{0xFF0000, 0.2}, flash{stage.front, 0xFFFFFF, 0.5};
    Shake screen{{-5, 5}, {0, 5}};

    Script play() override {
        co_await hit(put(Slash, target.front, -way * target.width, -target.height / 2 - 100).mirror(way > 0));
        screen.start(15);
        flash.alpha = 0.8;
        tint.alpha = 1;
        tween(target, 0.1, {.scaleY = 0.2}, {.ease = Ease::SineIn});
        springBack(0.6, 0.5);
        Particle& burst = put(Burst, stage.front, target.x, target.y + 20);
        burst.scaleX = 0.2;
        co_await tween(burst, 0.5, {.scale = 2, .alpha = 0});
        burst.dead = true;
    }
};

static const Moves here{{"Savage", cast<EffectImpactSavage>}};

}  // namespace tamlings::battle
