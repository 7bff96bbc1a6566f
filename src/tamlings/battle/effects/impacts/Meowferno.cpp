/*
 * begin() opens with light and a shaking screen, and afterwards frame() sends claws over the
 * target and answers each hit with an explosion at the claw's place.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// The screen lights up; then claws scrape the target, and each sets off an explosion.
struct EffectImpactMeowferno : Effect {
    static constexpr Kind Scrape = Kind("MeowfernoScrapeSheet", 224, 269).frames("0-6", 2).hits(3);
    static constexpr Kind Explosion = Kind("MeowfernoExplosionSheet", 270, 270).frames("0-4", 3);
    Blow blow{{0xFFFF00, 0x666666}, 0.05, 0xFFFFFF, 0.3};
    Spawns scrapes{7, 3};

    // Colour and target are set to 0, as nothing has touched the target yet.
    void begin() override { blow.strike({.colour = 0, .screen = 25, .target = 0}); }
    void frame() override {
        onHit([&](Particle& p) {
            // Sets the tint and the shaking directly instead of calling strike(), which leaves the
            // light to the opening.
            blow.tint.alpha = 1;
            blow.shaken.start(25);
            put(Explosion, target.front, p.at());
        });
        if (scrapes.due()) put(Scrape, target.front, target.opaque()).mirror(coin()).rotation = real(-15, 15);
    }
};

static const Moves here{{"Meowferno", cast<EffectImpactMeowferno>}};

}  // namespace tamlings::battle
