/*
 * Puts ten bursts at points on the target, five frames apart. Nothing waits for a hit: colour and
 * trembling start together with each burst, and startNow() renews the trembling each time.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Jelly bursts all over the target, which trembles.
struct EffectImpactJellyjolt : Effect {
    static constexpr Kind Jelly = Kind("JellyjoltExplosionSheet", 160, 70).frames("0-4", 3, 2);
    Tint tint{0xCC3399, 0.2};
    Shake shaken{target, {-3, 1}, {-3, 2}};
    Spawns bursts{10, 5};

    void frame() override {
        sweep();
        if (bursts.due()) {
            put(Jelly, target.front, target.opaque()).rotation = real(0, 360);
            tint.alpha = 0.8;
            shaken.startNow(15);
        }
    }
};

static const Moves here{{"Jellyjolt", cast<EffectImpactJellyjolt>}};

}  // namespace tamlings::battle
