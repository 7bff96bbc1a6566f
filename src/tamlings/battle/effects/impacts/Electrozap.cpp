/*
 * Fires bolts from the caster on a counter, and treats the death of a bolt as its landing, where
 * the tint, the shake and an explosion follow. The shakes are stepped at the end of frame(), after
 * whatever has started them.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// The caster, thrown back by each, shoots ten bolts that burst where they land on the target.
struct EffectImpactElectrozap : Effect {
    static constexpr Kind Lightning = Kind("ElectrozapSheet", 177, 49).frames("0-3", 3).loops().flies(50);
    static constexpr Kind Explosion = Kind("ElectrozapExplosionSheet", 333, 287).frames("0-4", 3);
    Tint tint{0xFFFF00};
    Shake recoil{caster, {-10, 9}, {0, 0}}, shaken{target};
    Spawns bolts{10, 3};

    void frame() override {
        // Comes before the sweep, so a landing in this frame leaves the tint at its full 0.8.
        tint.fade(0.2);
        sweep([&](Particle& p) {
            // Explosions die too, and must not set off others.
            if (!p.dead || !p.is(Lightning)) return;
            tint.alpha = 0.8;
            shaken.start(10);
            put(Explosion, stage.front, p.x, p.y).scale(real(0.5, 1)).rotation = -90 * way;
        });
        if (bolts.due()) {
            // Leaves 75 ahead of the caster for a random point on the target, cut to whole
            // coordinates.
            put(Lightning, stage.front, caster.x + 75 * way, caster.y - caster.height / 4)
                .aim(std::trunc(target.x + real(-20, 20)), std::trunc(target.y - target.height * real(0, 1)));
            recoil.start(15);
        }
        recoil.step();
        shaken.step();
    }
};

static const Moves moves{
    {"Electrozap", cast<EffectImpactElectrozap>},
};

}  // namespace tamlings::battle
