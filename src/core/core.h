// What every file of the maker's library stands on.
#pragma once
#include "platform/platform.h"

namespace core {
using namespace platform;
}
