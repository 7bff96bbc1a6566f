/*
 * The spawner sends needles from both sides, and frame() sweeps the particles for dead ones. A
 * dead needle shakes the screen and the sprite and leaves a burst in its place.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Needles hail on the target from all sides.
struct EffectImpactNeedlerifle : Effect {
    static constexpr Kind Needle = Kind("NeedlerifleSheet", 244, 75).frames("0-3", 2, 3).loops().flies(50);
    static constexpr Kind Burst = Kind("NeedlerifleExplosionSheet", 146, 151).frames("0-2", 2);
    Tint tint{0xFF0000, 0.1}, flash{stage.front, 0xFF0000, 0.5};
    Shake screen{{-5, 5}, {0, 5}};
    Spawns needles{25, 3};

    void frame() override {
        sweep([&](Particle& p) {
            if (!p.dead) return;
            if (p.is(Needle)) {
                screen.startNow(15);
                target.sprite.shake(whole(-2, 2), whole(-2, 2));
                flash.alpha = 0.8;
                put(Burst, target.front, p.at()).scale(real(1, 2));
            }
            // Dead bursts get here too, so one needle relights the tint twice: at its impact, and
            // when its burst ends.
            tint.color(coin() ? 0xFF0000 : 0xFFFFFF);
            tint.blink();
            tint.alpha = 0.6;
        });
        // With a height of 200, the needle aims between y -200 and 0, within 50 of the target's
        // centre.
        if (needles.due())
            put(Needle, target.front, real(0, 400) * sign(), -target.height / 2 + real(-300, 300))
                .scale(real(0.5, 1))
                .aim(real(-50, 50), -target.height * real(0, 1));
    }
};

static const Moves here{{"Needlerifle", cast<EffectImpactNeedlerifle>}};

}  // namespace tamlings::battle
