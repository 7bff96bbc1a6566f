// Creatures as the server describes them.
#pragma once
#include "platform/data/value.h"

namespace sandbox {

using platform::Value;

// A file of the repository; the sandbox runs in its root.
Value readJson(const std::string& path);

// Completes a creature of which little is said: its kind ("tamling_id"), its level, and what is special about
// it. "hurt" is the part of its health that it has lost, "ready" means that it can gain a level. Null if
// there is no such kind.
Value creature(Value brief);
// The same as a friend's card shows it.
Value preview(const Value& brief);

}  // namespace sandbox
