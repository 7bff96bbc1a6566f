/*
 * Opens portals one by one; a portal sends out its rock when fully open, and the rock's end brings
 * debris, light and shaking. The portal's full size is kept in phase, from which its mover works
 * out when to hit, shrink and die. So phase must be set as the portal is put, before it first
 * moves.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Portals open all round the target, and out of each flies a rock.
struct EffectImpactFistsoffury : Effect {
    static constexpr Kind Portal =
        Kind("FistsoffuryPortalSheet", 225, 95).frames("0-2", 3).loops().moves([](Particle& p) {
            // A phase of 0.5 gives 5: the portal hits at age 5, holds its size until 28, shrinks
            // to 0.4 at 29 and reaches 0 as it dies at 33.
            const int grown = int(10 * p.phase);  // its age when it is fully open
            p.hit = p.age == grown;
            if (p.age <= grown)
                p.scale(std::min(0.1 + 0.1 * p.age, p.phase));
            else if (p.age >= grown + 24)
                p.scale(p.phase - 0.1 * (p.age - grown - 23));
            p.dead = p.age == 2 * grown + 23;
        });
    static constexpr Kind Rock = Kind("FistsoffuryRockSheet", 101, 98).frames("0-2", 2).loops().flies(30);
    static constexpr Kind Debris = Kind("FistsoffuryRockSheet", 101, 98).frames("2-4", 2);
    Tint tint{0xFF0000, 0.1}, flash{stage.front, 0xFFFFFF, 0.4};
    Shake screen{{-5, 5}, {0, 5}}, shaken{target, {-3, 1}, {-3, 2}};
    Spawns portals{8, 9};

    void frame() override {
        sweep([&](Particle& p) {
            if (p.hit && p.is(Portal)) {
                // The rotation is set after aim(), so the random pose is the one that stays.
                put(Rock, stage.front, p.at()).aim(target.spot()).rotation = real(0, 360);
            }
            // Portals and debris die too, and must not shake the stage.
            if (!p.dead || !p.is(Rock)) return;
            put(Debris, stage.front, p.at()).rotation = p.rotation;
            tint.alpha = 1;
            flash.alpha = 0.9;
            shaken.start(20);
            screen.start(15);
        });
        if (portals.due()) {
            Particle& portal = put(Portal, stage.front, fromSky());
            portal.scale(0.1).rotation = real(-90, 91);
            portal.alpha = 0.7;
            portal.phase = real(0.4, 1.1);
        }
    }
};

static const Moves here{{"Fistsoffury", cast<EffectImpactFistsoffury>}};

}  // namespace tamlings::battle
