/*
 * Each due gem starts at a point from fromSky and aims at the target's middle. A hit raises the
 * tint and flash, shakes target and screen, and puts an explosion and rubble where the gem struck.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Huge gems come in from all sides of the sky, and smash into the target.
struct EffectImpactGemsmash : Effect {
    static constexpr Kind Gem = Kind("GemsmashDropSheet", 152, 245).oneOf("0-3").flies(60).spins();
    static constexpr Kind Explosion = Kind("GemsmashExplosionSheet", 185, 185).frames("0-4", 3);
    static constexpr Kind Rubble = Kind("GemsmashRubbleSheet", 392, 210).frames("0-5", 2);
    Tint tint{{0x0000FF, 0x23A84A}, 0.1}, flash{stage.front, {0xFFFFFF, 0x000000}, 0.4};
    Shake screen{{-5, 5}, {0, 5}}, shaken{target, {-3, 1}, {-3, 2}};
    Spawns gems{10, 4};

    void frame() override {
        onHit([&](Particle& p) {
            tint.alpha = 1;
            flash.alpha = 0.9;
            shaken.start(20);
            screen.start(15);
            put(Explosion, stage.front, p.at());
            put(Rubble, stage.front, p.at()).rotation = real(0, 360);
        });
        if (gems.due()) {
            const Point to = target.middle();
            Particle& gem = put(Gem, stage.front, fromSky()).aim(to);
            // Written after aim, so this random angle stands whatever aim does to the rotation.
            gem.rotation = real(0, 360);
            // The size is at least 5 before the sign is applied, so no gem comes in without
            // spinning.
            gem.spin = whole(5, 9) * sign();
        }
    }
};

static const Moves here{{"Gemsmash", cast<EffectImpactGemsmash>}};

}  // namespace tamlings::battle
