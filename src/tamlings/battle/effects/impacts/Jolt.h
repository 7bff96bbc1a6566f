// Many moves that a creature uses on itself only make it start: {.onSelf = cast<Jolt>}
#pragma once
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

struct Jolt : Effect {
    Tint tint{0xFF0000, 0.2};
    Shake shaken{target};
    Jolt() {
        tint.alpha = 0.8f;
        shaken.start(15);
    }
};

}  // namespace tamlings::battle
