// Facts about the machine and the program.
#pragma once
#include <cstddef>
#include <string>
#include <string_view>

namespace platform {

struct Device {
    std::string manufacturer, system;
    int screenWidth = 0, screenHeight = 0;
    float dotsPerInch = 96;
};
const Device& device();

std::string_view version();  // of this program, "1.2.3"
size_t memoryUse();          // bytes
double processorTime();      // seconds that this program has used

// Shows a web address in the player's browser. Only http and https; false when there is no way to.
bool openAddress(const std::string& url);

}  // namespace platform
