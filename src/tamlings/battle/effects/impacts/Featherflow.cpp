#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Feathers sway down onto the target.
struct EffectImpactFeatherflow : Effect {
    static constexpr Kind Feather =
        Kind("FeatherflowFeatherSheet", 99, 58).frames("0-3", 3).loops().fadesIn(0.1).moves([](Particle& p) {
            p.y = std::min(p.y + p.vy, float(p.phase));
            p.hit = p.dead = p.y == float(p.phase);
            p.x += p.vx * float(std::sin(0.2 * (p.age - 1)));
        });
    static constexpr Kind Burst = Kind("FeatherflowExplosionSheet", 135, 113).frames("0-2", 3).grows(0.1);
    Tint tint{0xFF0000, 0.05};
    Shake shaken{target};
    Spawns feathers{7, 6};

    void frame() override {
        onHit([&](Particle& p) {
            tint.alpha = 0.6;
            shaken.start(25);
            put(Burst, stage.front, p.at());
        });
        if (feathers.due()) {
            Particle& feather = drop(Feather, target.spot(), 100);
            feather.fling(real(14, 19) * sign(), real(4, 6), 0).phase = std::trunc(feather.phase);
        }
    }
};

static const Moves here{{"Featherflow", cast<EffectImpactFeatherflow>}};

}  // namespace tamlings::battle
