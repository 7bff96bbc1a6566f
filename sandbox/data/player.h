// The player that everybody meets in the sandbox, as player.json tells.
#pragma once
#include "sandbox/data/creatures.h"

namespace sandbox {

// The answer to "/player_flash/initial_info": a list of messages [type, success, data].
Value initialInfo(Value data = readJson("sandbox/data/player.json"));

}  // namespace sandbox
