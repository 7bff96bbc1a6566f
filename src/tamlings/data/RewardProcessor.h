// Gives the player what the server has just granted.
#pragma once
#include "tamlings/data/TamlingsReward.h"

namespace tamlings {

// Only currencies; all else comes with the next message. As long as what it returns is kept, it cannot be seen.
Ref<Object> processReward(const TamlingsReward& reward);

}  // namespace tamlings
