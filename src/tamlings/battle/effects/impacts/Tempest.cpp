/*
 * Sends fifteen clouds from the caster through the target at random heights and speeds, with a
 * tint and two shakes at each hit.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Fifteen storm clouds race through the target.
struct EffectImpactTempest : Effect {
    static constexpr Kind Cloud =
        Kind("TempestCloudSheet", 421, 191).frames("0-2", 3).loops().fadesIn(0.2).moves([](Particle& p) {
            // phase still holds the last step's answer until the end. So hit is true on the
            // crossing step alone, and fading starts one step later.
            const bool beyond = p.cross();
            if (p.phase > 0) p.fade(0.05);
            p.hit = beyond && p.phase == 0;
            p.phase = beyond;
        });
    Tint tint{{0xFFFFFF, 0x000000}, 0.1};
    Shake screen, shaken{target};
    Spawns clouds{15, 3};

    void frame() override {
        onHit([&] {
            tint.alpha = 0.8;
            shaken.start(15);
            screen.start(10);
        });
        if (clouds.due())
            put(Cloud, stage.front, caster.x, target.y - real(0, target.height)).stopAt(target.x).vx =
                whole(25, 29) * way;
    }
};

static const Moves here{{"Tempest", cast<EffectImpactTempest>}};

}  // namespace tamlings::battle
