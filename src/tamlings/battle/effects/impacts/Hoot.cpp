#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Waves of sound spin out of the target's middle, to one side and to the other.
struct EffectImpactHoot : Effect {
    static constexpr Kind Wave = Kind("HootSheet01", 112, 112).grows(0.075).fadesOut(0.05, 12).spins();
    static constexpr Kind DarkWave = Kind(Wave).of("DarkHootSheet");
    Tint tint{0xFFFFFF, 0.1};
    Spawns waves{6, 11};

    void frame() override {
        if (waves.due()) {
            put(dark ? DarkWave : Wave, target.outerFront, 0, -target.height / 2).scale(0.1).spin =
                waves.left % 2 ? 6 : -6;
            tint.alpha = 0.6;
        }
    }
};

static const Moves here{{"Hoot", cast<EffectImpactHoot>}};

}  // namespace tamlings::battle
