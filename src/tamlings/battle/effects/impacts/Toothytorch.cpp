/*
 * Teeth come up at random places around the target, and each one's hit sets off the blow and an
 * explosion above it.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Six burning teeth bite out of the ground.
struct EffectImpactToothytorch : Effect {
    static constexpr Kind Tooth = Kind("ToothytorchToothSheet", 183, 133).frames("0-3,3-0", 3).hits(3).foot();
    static constexpr Kind Explosion = Kind("ToothytorchExplosionSheet", 164, 209).frames("0-3", 3).foot();
    Blow blow{0xE38514};
    Spawns teeth{6, 11};

    void frame() override {
        onHit([&](Particle& p) {
            blow.strike();
            // Put into the tooth's own layer, where p.x and p.y hold unchanged and the depth stays
            // the same.
            put(Explosion, *p.parent(), p.x, p.y - 70);
        });
        if (teeth.due()) {
            // The offset also picks the layer: -12 goes behind the fighters, 30 before them.
            const double y = real(-20, 50);
            put(Tooth, y < 0 ? stage.back : stage.front, target.x + real(-150, 150), target.y + y);
        }
    }
};

static const Moves here{{"Toothytorch", cast<EffectImpactToothytorch>}};

}  // namespace tamlings::battle
