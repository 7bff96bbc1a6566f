#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Oil burns round the target's feet: the flames rise, and sink again.
struct EffectImpactOilfire : Effect {
    static constexpr Kind Flame = Kind("OilfireSheet", 400, 122).frames("0-8,7-0", 3).hits("5,9,13");
    Tint tint{0xFF0000, 0.1};
    Spawns flames{8, 2};

    void frame() override {
        onHit([&] { tint.alpha = 0.6; });
        if (!flames.due()) return;
        const double y = real(-30, 30);
        put(Flame, target.around(y - 5), real(-75, 65), y).mirror(coin());
    }
};

static const Moves here{{"Oilfire", cast<EffectImpactOilfire>}};

}  // namespace tamlings::battle
