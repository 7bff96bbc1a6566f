// Starts a fight with the sandbox, without a world around it, and another one after it.
#pragma once
#include "platform/platform.h"

namespace gallery {

// {"fight": "2"} is a wild creature of that zone. Others: {"fight": "boss=fire"}, "boss=zir", "npc=32",
// "tutorial=1", "arena=normal".
void openFight(platform::App& app, const platform::Value& words);

}  // namespace gallery
