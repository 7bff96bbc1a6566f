// A fight at once, with the sandbox and without a world around it; after it the next one.
#pragma once
#include "platform/platform.h"

namespace gallery {

// {"fight": "2"}: a wild one in that zone; {"fight": "/map/spawn_zir"}: the one that this command begins.
void openFight(platform::App& app, const platform::Value& words);

}  // namespace gallery
