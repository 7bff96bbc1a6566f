// What every file of the game stands on.
#pragma once
#include "platform/platform.h"

namespace tamlings {
using namespace platform;
}
