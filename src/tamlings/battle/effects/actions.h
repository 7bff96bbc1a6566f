// How creatures come and go, for those scenes that begin in the same way.
#pragma once
#include "tamlings/battle/effects/Effect.h"

namespace tamlings::battle {

// Out of white light, or into it.
inline const ColorTransform white = ColorTransform::tint(0xFFFFFFFF, 1);

struct EffectActionDeath : Effect {
    Script play() override;  // it blinks and sinks, in two seconds
};

}  // namespace tamlings::battle
