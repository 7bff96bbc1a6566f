// What the pages of the book have in common.
#pragma once
#include "core/display/Panel.h"
#include "tamlings/tamlings.h"

namespace tamlings {

inline constexpr Color PaleInk = 0xffa98558;   // on paper: what comes second
inline constexpr Color PageEdge = 0xffe3cfa4;  // lines and rims

// Stands on the left page instead of what the server did not tell; with its reason, if it gave one.
Ref<core::Panel> unreadable(const Value& answer);

}  // namespace tamlings
