#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Fourteen gusts spin before the target and shrink to nothing.
struct EffectImpactBlow : Effect {
    static constexpr Kind Gust = Kind("BlowSheet", 354, 342).unseen().moves([](Particle& p) {
        p.alpha = std::min(exact(p.alpha + 0.1), 0.8f);
        p.rotation += p.spin;
        p.scale(p.scaleX - std::min(0.01 * p.age, 0.07));
        p.dead = p.scaleX <= 0.1f;
    });
    Tint tint{0xFFFFFF};
    Spawns gusts{14, 5, 2};

    void frame() override {
        tint.fade(0.1);
        if (gusts.due()) {
            Particle& gust = put(Gust, target.outerFront, whole(-30, 30), whole(-30, 30) - target.height / 2);
            gust.scale(real(0.5, 0.7)).rotation = whole(0, 359);
            gust.spin = whole(-39, -30);
        }
        sweep([&](Particle& p) {
            if (p.dead) tint.alpha = 0.8;
        });
    }
};

static const Moves moves{
    {"Blow", cast<EffectImpactBlow>},
};

}  // namespace tamlings::battle
