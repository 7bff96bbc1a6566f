#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Rings fly out of the caster's mouth into the target, and each bursts at its feet.
struct EffectImpactFacemelter : Effect {
    static constexpr Kind Ring =
        Kind("FacemelterSheet", 661, 642).frames("0-3", 3).loops().fadesIn(0.2).flies(20);
    static constexpr Kind Blast = Kind("FacemelterExplosionSheet", 877, 433).frames("0-2", 3);
    Blow blow{0xFF0000};
    Spawns rings{5, 11};

    void frame() override {
        blow.step();
        sweep([&](Particle& p) {
            if (!p.dead || !p.is(Ring)) return;
            blow.strike();
            put(Blast, stage.front, target.feet()).scale(0.6);
        });
        if (rings.due()) {
            const Point to = target.spot();
            put(Ring, stage.front, caster.middle()).scale(real(0.3, 1.1)).aim(to.x, to.y).rotation = 0;
        }
    }
};

static const Moves moves{
    {"Facemelter", cast<EffectImpactFacemelter>},
};

}  // namespace tamlings::battle
