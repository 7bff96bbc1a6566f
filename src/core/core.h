// Included by every file of this library.
#pragma once
#include "platform/platform.h"

namespace core {
using namespace platform;
}
