// The random key with which this device locks its secrets. It never leaves the system's secret service, or,
// where there is none, a file that only the user can read.
#pragma once
#include <string>

namespace platform {

const std::string& deviceKey();  // 32 bytes; empty when it cannot be had now
void forgetDeviceKey();          // the next deviceKey() looks in the stores' present folder

}  // namespace platform
