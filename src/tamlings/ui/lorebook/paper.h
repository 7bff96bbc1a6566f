// What the pages of the book have in common.
#pragma once
#include "core/display/Panel.h"
#include "tamlings/tamlings.h"

namespace tamlings {

inline constexpr Color PaleInk = 0xffa98558;   // on paper: what comes second
inline constexpr Color PageEdge = 0xffe3cfa4;  // lines and rims

inline constexpr const char* unreadable = "These pages cannot be read right now. Please try again later.";

}  // namespace tamlings
