// A tool for those who make battle effects. It shows them on the real stage, with all that a content server
// has: ./play --viewer
#pragma once
#include <string>
#include "core/core.h"

namespace viewer {
using namespace platform;

void open(App& app, const std::string& baseURL);

// Saves pictures of effects, and returns the file's place. It has a row for each name, every fifth frame at
// 30 frames a second; a name like "avalanche@16" gives that frame alone, as large as it is.
// words: strip "avalanche,darkavalanche@16,cast_fire"; at "player" or "self" (else the enemy is hit); move,
// its attributes as JSON.
std::string strip(App& app, const Value& words);

}  // namespace viewer
