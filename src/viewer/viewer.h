// A tool for makers of battle effects. It shows them on the real stage, with everything from a content
// server: ./play --viewer
#pragma once
#include <string>
#include "core/core.h"

namespace viewer {
using namespace platform;

void open(App& app, const std::string& baseURL);

// Saves pictures of effects, and returns the path of the file. It has a row for each name, with every fifth
// frame at 30 frames a second; a name like "avalanche@16" gives only that frame, at full size.
// words: "strip": "avalanche,darkavalanche@16,cast_fire"; "at": "player" or "self", else the enemy is hit;
// "move": its attributes as JSON.
std::string strip(App& app, const Value& words);

}  // namespace viewer
