// Facts about this device for a report to the server.
#pragma once
#include "core/core.h"

namespace core {

struct Debug {
    static Value getCapabilitiesObjectFull();
};

}  // namespace core
