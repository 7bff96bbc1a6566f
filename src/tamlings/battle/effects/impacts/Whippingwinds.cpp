/*
 * Swings a ribbon through three lashes, and each hit sets off a blow and three explosions on the
 * target. begin() gives the ribbon its tilt and direction, its moves do the turning, and frame()
 * deals with the hits.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A ribbon of wind lashes the target three times.
struct EffectImpactWhippingwinds : Effect {
    static constexpr Kind Ribbon = Kind("WhippingwindsSheet", 333, 238)
                                       .frames("0-3,2-0,0-3,2-0,0-3,2-0", 2)
                                       .hits("3,10,17")
                                       .corner(0, 25)
                                       .fadesOut(0.2, 42)
                                       .moves([](Particle& p) {
                                           if (p.age > 42) return;
                                           // A lash is 7 entries of 2 frames, so 14; three of them
                                           // make the 42 after which the ribbon fades.
                                           const int n = (p.age - 1) % 14;  // frame of this lash
                                           // The first lash keeps the tilt of 20 from begin(); the
                                           // later ones start from 0.
                                           if (!n && p.age > 1) p.rotation = 0;
                                           // Steps of 5 to 18 degrees, 161 in all for one lash.
                                           p.rotation += p.spin * float(5 + n);
                                       });
    static constexpr Kind Explosion = Kind("WhippingwindsExplosionSheet", 185, 185).frames("0-4", 2);
    Blow blow{0xFF0000};
    // Idle until a hit starts it.
    Spawns bursts{0, 1};

    void begin() override {
        Particle& ribbon = put(Ribbon, target.front, -250 * way, -target.height / 2).mirror(way < 0);
        ribbon.rotation = 20 * way;
        ribbon.spin = -way;
    }
    void frame() override {
        onHit([&] {
            blow.strike();
            bursts.start(3);
        });
        if (bursts.due()) put(Explosion, target.front, target.opaque());
    }
};

static const Moves here{{"Whippingwinds", cast<EffectImpactWhippingwinds>}};

}  // namespace tamlings::battle
