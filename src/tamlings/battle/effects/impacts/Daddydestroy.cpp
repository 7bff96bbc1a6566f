/*
 * The ring waits in the middle while a counter sends bolts through it. The sweep does three jobs:
 * it keeps the ring in its first pictures, answers hits, and notices when the last bolt is gone,
 * which lets the ring play on to its end.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Three bolts shoot through a ring between the fighters, ever faster. The ring bursts with the last one.
struct EffectImpactDaddydestroy : Effect {
    static constexpr Kind Ring =
        Kind("DaddydestroyRingSheet", 539, 178).frames("0-5", 3).fadesIn(0.1).moves([](Particle& p) {
            p.bob(2);
        });
    static constexpr Kind Bolt =
        Kind("DaddydestroyBoltSheet", 415, 100).frames("0-3", 3).loops().leftEnd().fadesIn(0.1).crosses(1.2);
    static constexpr Kind Explosion = Kind("DaddydestroyExplosionSheet", 276, 276).frames("0-4", 3);
    Blow blow{0xFF0000};
    Spawns bolts{3, 21, 31};
    bool bursts = false;

    void begin() override {
        Particle& ring = put(Ring, stage.front, 0, target.y - 150);
        ring.rotation = 90;
        ring.phase = real(0, 3);
    }
    void frame() override {
        sweep([&](Particle& p) {
            // Until then the ring swings between pictures 0 and 1; pictures 2 to 5 are the burst.
            if (p.is(Ring) && p.frame > 1 && !bursts) p.frame = 0;
            if (p.hit) {
                p.x = p.goal.x;
                blow.strike();
                put(Explosion, stage.front, p.at());
            }
            // Two particles are left: the ring and the one dying now.
            if (p.dead && !bolts.left && particles.size() == 2) bursts = true;
        });
        // Centred on the ring's height, 150 above the target, and spread by about 50 either way.
        if (bolts.due()) send(Bolt, 100, 15).mirror().y = target.y - 150 + real(-50, 51);
    }
};

static const Moves here{{"Daddydestroy", cast<EffectImpactDaddydestroy>}};

}  // namespace tamlings::battle
