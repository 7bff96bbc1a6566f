/*
 * Vines alternate between the layers behind and before the target, start above it, and slide down
 * along their own slant.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Six vines lash down over the target, behind it and before it.
struct EffectImpactVinelash : Effect {
    static constexpr Kind Vine = Kind("VinelashSheet", 51, 371)
                                     .corner(-25, -92)
                                     .fadesIn(0.1)
                                     .fadesOut(0.1, 46)
                                     .moves([](Particle& p) {  // along itself
                                         // The step is always 2 long: at rotation 0 it goes
                                         // straight down, at -24 about 0.8 to the right and 1.8
                                         // down.
                                         p.x -= 2 * std::sin(p.rotation * float(M_PI) / 180);
                                         p.y += 2 * std::cos(p.rotation * float(M_PI) / 180);
                                     });
    Tint tint{{0x507E36, 0x000000}};
    Spawns vines{6, 5};

    void begin() override { tint.blinks(0.6, 3, 3); }
    void frame() override {
        sweep();
        if (vines.due()) {
            // left runs from 5 to 0, so the first vine is behind. Front vines lean one way and
            // back ones the other, and so drift apart.
            const bool front = vines.left % 2 == 0;
            put(Vine, front ? target.outerFront : target.outerBack, whole(-50, 49), -target.height - 125)
                .rotation = front ? whole(-24, 0) : whole(0, 24);
        }
    }
};

static const Moves here{{"Vinelash", cast<EffectImpactVinelash>}};

}  // namespace tamlings::battle
