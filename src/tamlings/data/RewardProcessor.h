// Gives the player what the server has just granted.
#pragma once
#include "tamlings/data/TamlingsReward.h"

namespace tamlings {

// Adds a won currency to the balance, which shows it once the returned object has gone. Everything else comes
// with the server's next message.
Ref<Object> processReward(const TamlingsReward& reward);

}  // namespace tamlings
