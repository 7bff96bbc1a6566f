// The platform, under its short names: nearly all files of this library include it.
#pragma once
#include "platform/platform.h"

namespace core {
using namespace platform;
}
