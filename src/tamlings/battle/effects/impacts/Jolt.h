// Many moves that a creature uses on itself only make it start: {.onSelf = cast<Jolt>}
#pragma once
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// It starts, and turns red.
struct Jolt : Effect {
    Hurt hurt{0xFF0000, 0.2};
    void begin() override { hurt.strike(0.8, 15); }
};

}  // namespace tamlings::battle
