// AMF 3, the notation of map files and stored accounts.
#pragma once
#include "platform/data/json.h"

namespace platform {

// Dates become milliseconds, typed objects plain ones. What refers to itself, is nested too deeply, or would
// grow beyond reason by repeated references is refused, like everything cut off or unknown.
Parsed parseAmf3(std::string_view bytes);
std::string toAmf3(const Value& v);

}  // namespace platform
