#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Clouds of dust sweep from the caster across the target.
struct EffectImpactDuststorm : Effect {
    static constexpr Kind Cloud =
        Kind("DuststormSheet", 421, 191).frames("0-2", 3).loops().fadesIn(0.2).moves([](Particle& p) {
            const bool beyond = p.cross();
            if (p.phase > 0) p.fade(0.05);
            p.hit = beyond && p.phase == 0;
            p.phase = beyond;
        });
    Tint tint{0xF2E1C2, 0.04};
    Shake shaken{target};
    Spawns clouds{15, 3};

    void frame() override {
        sweep([&](Particle& p) {
            if (!p.hit && !p.dead) return;
            tint.alpha = 0.8;
            shaken.start(15);
        });
        if (clouds.due())
            put(Cloud, stage.front, caster.x, target.middle().y + real(-100, 100)).stopAt(target.x).vx =
                whole(15, 19) * way;
    }
};

static const Moves here{{"Duststorm", cast<EffectImpactDuststorm>}};

}  // namespace tamlings::battle
