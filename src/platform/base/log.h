// Lines for the developer: they go to the debug output, and to the listeners.
#pragma once
#include <string_view>
#include "platform/base/object.h"

namespace platform {

void logLine(std::string_view line);  // from the main thread
void onLogLine(Object* owner, Fn<void(std::string_view)> f);

}  // namespace platform
