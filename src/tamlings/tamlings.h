// Included by every file of the game.
#pragma once
#include "core/display/palette.h"
#include "platform/platform.h"

namespace tamlings {
using namespace platform;
using namespace core::palette;  // text("250", 60, 18, 20, Gold)
}  // namespace tamlings
