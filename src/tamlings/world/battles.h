// The one place that makes a fight's screen. It lies over the world and tells FightEndEvent, once.
#pragma once
#include "tamlings/data/FightData.h"

namespace tamlings {

Ref<DisplayObject> makeBattle(const FightData& fight, bool plainly);

}  // namespace tamlings
