/*
 * Puts four bites in turn at points on the target, each turned according to its side. A bite's hit
 * renews the tint, flash and shaking, and puts an explosion near its jaws.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Four heads bite, each somewhere else.
struct EffectImpactHydrachomp : Effect {
    static constexpr Kind Bite = Kind("HydrachompBiteSheet", 339, 373).frames("0-3", 6).hits(3);
    static constexpr Kind Explosion = Kind("HydrachompExplosionSheet", 166, 166).frames("0-4", 2);
    Tint tint{0x330C93}, flash{stage.front, 0xFFFFFF, 0.4};
    Shake screen{{-5, 5}, {0, 5}};
    Spawns bites{4, 21};

    void begin() override { tint.blinks(0.6); }
    void frame() override {
        onHit([&](Particle& p) {
            tint.flicker();
            flash.alpha = 0.8;
            screen.startNow(20);
            // scaleX is -1 on a mirrored bite, so the 60 turns with it: from x 200 to 140,
            // otherwise to 260.
            put(Explosion, stage.front, p.x + 60 * p.scaleX, p.y + 25);
        });
        if (bites.due()) {
            const Point to = target.opaque();
            put(Bite, stage.front, target.feet() + to).mirror(to.x >= 0);
        }
    }
};

static const Moves here{{"Hydrachomp", cast<EffectImpactHydrachomp>}};

}  // namespace tamlings::battle
