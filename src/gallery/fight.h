// A fight at once, with the sandbox and without a world around it; after it the next one.
#pragma once
#include "platform/platform.h"

namespace gallery {

// {"fight": "2"}: in that zone. Other words of the command that begins it come along: {"place": "Lake"}.
void openFight(platform::App& app, const platform::Value& words);

}  // namespace gallery
