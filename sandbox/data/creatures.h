// Creatures as the server describes them.
#pragma once
#include "platform/data/value.h"

namespace sandbox {

using platform::Value;

// A file of the repository; the sandbox runs in its root.
Value readJson(const std::string& path);
const Value& gameData(const std::string& name);  // "world/economy": in data/ or build/drawn/, read once

// Completes a creature from a short description: its species ("tamling_id"), its level, and what is special
// about it. "hurt" is the share of its health that it has lost. Returns null for an unknown species.
Value creature(Value brief);
// A kept Tamling wears {"relics": {"0": 201}}: by their places. This tells them whole, and what they and its
// "trainer" add to its stats: {"relics": {"speed": 1}, "trainer": {...}}. Bought points are not included.
Value relicsOf(const Value& tamling);
Value bonusesOf(const Value& tamling);
// Its experience in this level, as the game counts it. At the last level there is none to wait for.
int experienceOf(const Value& tamling);
// The same as a friend's card shows it.
Value preview(const Value& brief);

}  // namespace sandbox
