/*
 * Gems are put up to 400 to either side of the target and aimed at its body. When sweep meets a
 * dead gem, the target is shaken and a burst takes the gem's place. Gems and bursts alike turn the
 * tint red or white as they die.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Gems appear round the target, dart at it, and burst.
struct EffectImpactGemjive : Effect {
    static constexpr Kind Gem = Kind("GemjiveSheet", 59, 37).frames("0-3", 2, 3).loops().flies(50);
    static constexpr Kind Burst = Kind("GemjiveExplosionSheet", 146, 151).frames("0-2", 2);
    Tint tint{0xFF0000, 0.1};
    Shake screen{{-5, 5}, {0, 5}};
    Spawns gems{25, 3};

    void frame() override {
        sweep([&](Particle& p) {
            if (!p.dead) return;
            // Only a gem makes a Burst; otherwise each burst would leave another behind it without
            // end.
            if (p.is(Gem)) {
                screen.startNow(15);
                target.sprite.shake(whole(-2, 2), whole(-2, 2));
                put(Burst, target.front, p.at()).scale(real(1, 2));
            }
            tint.color(coin() ? 0xFF0000 : 0xFFFFFF);
            tint.blink();
            tint.alpha = 0.6;
        });
        if (gems.due())
            put(Gem, target.front, real(0, 400) * sign(), -target.height / 2 + real(-300, 300))
                .scale(real(0.5, 1))
                .aim(real(-50, 50), -real(0, target.height));
    }
};

static const Moves here{{"Gemjive", cast<EffectImpactGemjive>}};

}  // namespace tamlings::battle
