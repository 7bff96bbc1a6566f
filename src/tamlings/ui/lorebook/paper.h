// Shared by the pages of the book.
#pragma once
#include "core/display/Panel.h"
#include "tamlings/tamlings.h"

namespace tamlings {

inline constexpr Color PaleInk = 0xffa98558;   // less important text
inline constexpr Color PageEdge = 0xffe3cfa4;  // lines and borders

inline constexpr const char* unreadable = "These pages cannot be read right now. Please try again later.";

}  // namespace tamlings
