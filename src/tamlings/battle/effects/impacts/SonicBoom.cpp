/*
 * One wave lasts the whole effect, and each of its hits strikes the hurt again.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A shock wave beats six times at the target's feet.
struct EffectImpactSonicBoom : Effect {
    // Four pictures seven times over make 28 steps. The hits are the last step of the first six
    // rounds; the seventh has none.
    static constexpr Kind Wave = Kind("SonicBoomSheet", 319, 151)
                                     .frames("0-3*7", 2)
                                     .hits("3,7,11,15,19,23")
                                     .fadesIn(0.1)
                                     .fadesOut(0.2, 44);
    Hurt hurt{0xFF0000, 0.2};

    void begin() override { put(Wave, stage.front, target.feet()); }
    void frame() override {
        onHit([&] { hurt.strike(1, 20); });
    }
};

static const Moves here{{"SonicBoom", cast<EffectImpactSonicBoom>}};

}  // namespace tamlings::battle
