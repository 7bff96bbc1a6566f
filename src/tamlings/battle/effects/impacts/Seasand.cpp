#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Sand swirls at the target's feet, and clouds of it sweep over.
struct EffectImpactSeasand : Effect {
    static constexpr Kind Sand =
        Kind("SeasandSheet", 359, 403).frames("0-4,4,1-4,4,1-4,4,1-4", 3).hits("4,9,14,19").foot();
    static constexpr Kind Cloud =
        Kind("SeasandCloudSheet", 421, 191).frames("0-2", 3).loops().fadesIn(0.2).moves([](Particle& p) {
            if (p.phase > 0) p.fade(0.05);  // phase: it is past the target
            if (p.cross()) p.phase = 1;
        });
    Tint tint{0xE5B198, 0.2};
    Shake shaken{target};
    Spawns clouds{15, 3};

    void begin() override { put(Sand, target.front).alpha = 0.5f; }
    void frame() override {
        onHit([&] {
            tint.alpha = 0.8;
            shaken.start(15);
        });
        if (clouds.due())
            put(Cloud, stage.front, caster.x, target.y - 0.75 * target.height + real(-100, 100))
                .stopAt(target.x)
                .vx = whole(25, 29) * way;
    }
};

static const Moves here{{"Seasand", cast<EffectImpactSeasand>}};

}  // namespace tamlings::battle
