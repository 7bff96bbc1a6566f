/*
 * Claws appear over the target at intervals, and when one of them hits, the target is hurt, the
 * screen shakes and blood is put on it. The blood comes from the hit and not from the spawn, so it
 * follows the claw's own pictures.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Tall claws rake over the target, and draw blood.
struct EffectImpactMaulermash : Effect {
    static constexpr Kind Claw = Kind("MaulermashClawSheet", 170, 406).frames("0-6", 2).hits(3);
    static constexpr Kind Blood = Kind("MaulermashBloodSheet", 71, 67).oneOf("0-2").fadesOut(0.1, 40);
    Hurt hurt{0x990000};
    Shake screen;
    Spawns claws{8, 5};

    void frame() override {
        onHit([&] {
            hurt.strike();
            screen.start(15);
            put(Blood, target.masked, target.opaque()).scale(real(0.3, 1)).rotation = real(0, 360);
        });
        // Claws lean up to 45 degrees to either side.
        if (claws.due()) put(Claw, stage.front, target.spot()).rotation = real(-45, 45);
    }
};

static const Moves here{{"Maulermash", cast<EffectImpactMaulermash>}};

}  // namespace tamlings::battle
