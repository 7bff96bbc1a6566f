// Gives the player what the server has just granted.
#pragma once
#include "tamlings/data/TamlingsReward.h"

namespace tamlings {

// Gives currencies; all else comes with the server's next message. The balance shows them once the returned
// object has gone.
Ref<Object> processReward(const TamlingsReward& reward);

}  // namespace tamlings
