// JSON text.
#pragma once
#include "platform/data/value.h"

namespace platform {

struct Parsed {  // the outcome of reading outside data
    Value value;
    std::string error;  // empty: all is well
    explicit operator bool() const { return error.empty(); }
    // More than this is refused in every notation. Real data does not come near it.
    static constexpr int deepest = 200;
    static constexpr size_t largest = 5'000'000;  // values
};
Parsed parseJson(std::string_view text);
std::string toJson(const Value& v, bool pretty = false);

}  // namespace platform
