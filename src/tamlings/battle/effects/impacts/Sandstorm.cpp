#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Sand blows across the target, from left to right, and the air is full of it.
struct EffectImpactSandstorm : Effect {
    static constexpr Kind Grain = Kind("SandstormSheet", 13, 10).fadesIn(0.2).moves([](Particle& p) {
        p.x += p.vx;
        p.y = p.home.y + 10 * std::sin(0.2 * (p.age - 1));
        p.rotation += p.spin;
        if (p.x > 300) p.fade(0.2);
    });
    Tint tint{0xFFFFFF, 0.1}, air{stage.front, 0xEBD99C};
    Spawns wind{60, 1};

    void frame() override {
        if (wind.due()) {
            if (air.alpha < 0.4f) air.alpha = exact(air.alpha + 0.025);
            if (wind.left % 10 == 0) tint.alpha = 0.6;
            for (int i = 0; i < 2 && wind.left; ++i)
                put(Grain, coin() ? target.outerFront : target.outerBack, -300, -real(0, 1) * target.height)
                    .scale(real(0.2, 0.5))
                    .fling(real(12, 22), 0, 0, whole(10, 19) * sign());
        } else {
            air.fade(0.015);
        }
    }
};

static const Moves here{{"Sandstorm", cast<EffectImpactSandstorm>}};

}  // namespace tamlings::battle
