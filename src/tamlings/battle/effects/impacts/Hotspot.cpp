/*
 * Spots live for 31 frames, trembling in place, and each one's hit puts an explosion where it was.
 * All of them share the target's front layer, so a spot's place can be used for its explosion as
 * it is.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Hot spots flicker all over the target, and each bursts.
struct EffectImpactHotspot : Effect {
    static constexpr Kind Spot =
        Kind("HotspotSheet", 70, 72).oneOf("0-1").lives(31).hits().moves([](Particle& p) {
            // Measured from home and not from the last place, or the trembling would carry the
            // spot away.
            p.x = p.home.x + real(0, 5);
            p.y = p.home.y + real(0, 5);
        });
    static constexpr Kind Explosion = Kind("HotspotExplodeSheet", 424, 385).frames("0-3", 3);
    Tint tint{0xFF0000, 0.3};
    Shake shaken{target, {-3, 1}, {-3, 2}};
    Spawns spots{20, 3};

    void frame() override {
        onHit([&](Particle& p) {
            tint.alpha = 0.8;
            shaken.startNow(10);
            put(Explosion, target.front, p.at());
        });
        if (spots.due()) put(Spot, target.front, real(-0.5, 0.5) * target.width, -real(0, 1) * target.height);
    }
};

static const Moves here{{"Hotspot", cast<EffectImpactHotspot>}};

}  // namespace tamlings::battle
