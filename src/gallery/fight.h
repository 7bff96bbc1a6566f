// A fight at once, with the sandbox and without a world around it; after it the next one.
#pragma once
#include "platform/platform.h"

namespace gallery {

// {"fight": "2"}: a wild one in that zone. {"fight": "boss=fire"}, "boss=zir", "npc=32", "tutorial=1", "arena=normal".
void openFight(platform::App& app, const platform::Value& words);

}  // namespace gallery
