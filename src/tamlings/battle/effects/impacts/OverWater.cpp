#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Water surges under the target, swells three times, and sinks away.
struct EffectImpactOverWater : Effect {
    static constexpr Kind Water = Kind("OverwaterSheet", 243, 177)
                                      .frames("0,0,1,1,2,2,3-5,2-5,2-5,2,2,1,1,0,0", 2)
                                      .hits("8,12,16")
                                      .foot(0, 10);
    Tint tint{0x0000FF, 0.1};

    void begin() override { put(Water, target.front); }
    void frame() override {
        onHit([&] { tint.alpha = 0.6; });
    }
};

static const Moves here{{"OverWater", cast<EffectImpactOverWater>}};

}  // namespace tamlings::battle
