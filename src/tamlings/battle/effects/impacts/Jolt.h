// A start, for the many moves that do no more when a creature uses them on itself: {.onSelf = cast<Jolt>}
#pragma once
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// The creature starts, and turns red.
struct Jolt : Effect {
    Hurt hurt{0xFF0000, 0.2};
    void begin() override { hurt.strike(0.8, 15); }
};

// The same, but its red fades more slowly.
struct LongJolt : Jolt {
    LongJolt() { hurt.tint.fades = 0.1; }
};

}  // namespace tamlings::battle
