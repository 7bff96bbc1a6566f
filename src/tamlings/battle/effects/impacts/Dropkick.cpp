/*
 * Puts a single kick, and on its hit sets off the flash, both shakes and a burst, all from one
 * sweep over the particles.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A mighty kick, and the target blinks.
struct EffectImpactDropkick : Effect {
    static constexpr Kind Kick = Kind("DropkickSheet", 412, 466).frames("0-3", 3).hits(2).corner(-150, -233);
    static constexpr Kind Burst = Kind("DropkickExplosionSheet", 240, 270).frames("0-4", 3);
    Tint tint{0xFFFF00}, flash{stage.front, 0xFFFFFF, 0.5};
    Shake screen{{-5, 5}, {0, 5}}, shaken{target};

    void begin() override {
        tint.blinks(1);
        // Stands 225 back against the direction of the attack: to the left of the target when way
        // is 1, to the right and mirrored when it is -1.
        put(Kick, stage.front, target.x - 225 * way, target.middle().y).mirror(way < 0);
    }
    void frame() override {
        sweep([&](Particle& p) {
            // Tested for each particle before the hit check, so the blinking lasts as long as the
            // burst does.
            if (p.is(Burst)) tint.blink();
            if (!p.hit) return;
            flash.alpha = 0.8;
            screen.startNow(15);
            shaken.startNow(16);
            put(Burst, target.front, 0, -target.height / 2);
        });
    }
};

static const Moves here{{"Dropkick", cast<EffectImpactDropkick>}};

}  // namespace tamlings::battle
