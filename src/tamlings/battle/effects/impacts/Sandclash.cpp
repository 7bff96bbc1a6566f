/*
 * The flash comes with each new slash, but the tint, the shake and the burst wait until that slash
 * hits.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Ten slashes of sand cut the target all over, and each bursts.
struct EffectImpactSandclash : Effect {
    static constexpr Kind Slash = Kind("SandclashSlashSheet", 130, 232).frames("0-6", 1).hits(3);
    static constexpr Kind Burst = Kind("SandclashExplosionSheet", 600, 560).frames("0-4", 3);
    Blow blow{0xF09657, 0.03};
    Spawns slashes{10, 3};

    void frame() override {
        onHit([&](Particle& p) {
            blow.tint.alpha = 0.8;
            blow.shaken.start(25);
            put(Burst, target.front, p.at()).alpha = 0.8f;
        });
        if (!slashes.due()) return;
        blow.flash.alpha = 0.8;
        // The count is zero at the tenth slash, so the screen shakes only with the last.
        if (!slashes.left) blow.screen.start(20);
        // Both place and angle are drawn anew, so the cuts run in all directions.
        put(Slash, target.front, target.opaque()).rotation = real(0, 360);
    }
};

static const Moves here{{"Sandclash", cast<EffectImpactSandclash>}};

}  // namespace tamlings::battle
