// Gives the player what the server has granted already, so that what they see agrees with it.
#pragma once
#include "tamlings/data/TamlingsReward.h"

namespace tamlings {

void processReward(const TamlingsReward& reward);  // only currencies; all else comes with the next message

}  // namespace tamlings
