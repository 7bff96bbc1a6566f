/*
 * Each due cloud lights the tint, starts a screen shake and appears on the target with a random
 * angle and opacity, while a hit only lights the tint again.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Clouds of wind burst all over the target.
struct EffectImpactGale : Effect {
    static constexpr Kind Cloud = Kind("GaleSheet", 268, 321).frames("0-9", 3).hits();
    Tint tint{0x3399FF, 0.05};
    Shake screen;
    Spawns clouds{8, 3};

    void frame() override {
        onHit([&] { tint.alpha = 0.8; });
        if (clouds.due()) {
            tint.alpha = 0.8;
            screen.start(20);
            // Angle and alpha are set on this one particle, as the shared Kind is constant.
            Particle& cloud = put(Cloud, target.front, target.opaque());
            cloud.rotation = real(0, 360);
            cloud.alpha = real(0.4, 1);
        }
    }
};

static const Moves here{{"Gale", cast<EffectImpactGale>}};

}  // namespace tamlings::battle
