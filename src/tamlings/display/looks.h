// The usual looks of a picture: lit under the pointer, grey for the fainted.
#pragma once
#include "tamlings/tamlings.h"

namespace tamlings {

inline constexpr ColorTransform hovered{1.2f, 1.2f, 1.2f}, dimmed{0.9f, 0.9f, 0.9f};
void setGrey(DisplayObject& object, bool yes);  // it has no other filters

}  // namespace tamlings
