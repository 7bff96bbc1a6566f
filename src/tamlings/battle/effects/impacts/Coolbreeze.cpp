#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Gusts of wind rise past the target, which blinks in a light blue.
struct EffectImpactCoolbreeze : Effect {
    static constexpr Kind Gust =
        Kind("CoolbreezeSheet", 87, 120).frames("0-7", 3, 2).fadesIn(0.2).moves([](Particle& p) {
            p.y -= 20;
            p.sway(3);
        });
    Tint tint{0x0099FF};
    Spawns gusts{15, 2};

    void begin() override { tint.blinks(0.6, 3, 2); }
    void frame() override {
        sweep();
        if (gusts.due())
            put(Gust, coin() ? stage.front : stage.back, target.x + real(-100, 100), target.y + 20).rotation =
                -90;
    }
};

static const Moves here{{"Coolbreeze", cast<EffectImpactCoolbreeze>}};

}  // namespace tamlings::battle
