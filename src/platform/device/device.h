// What is known about the machine and this program, and what the system does for it.
#pragma once
#include <cstddef>
#include <string>
#include <string_view>

namespace platform {

struct Device {
    std::string manufacturer;  // contains "Android" on Android devices, and only there
    bool android() const { return manufacturer.find("Android") != manufacturer.npos; }
    std::string system;
    int screenWidth = 0, screenHeight = 0;  // pixels; 0 without a display
    float dotsPerInch = 96;
};
Device& device();  // a test may write what it likes

std::string_view version();  // of this program, "1.2.3"
std::string whenBuilt();     // "2026-12-24 18:30:00"
size_t memoryUse();          // bytes
void returnMemory();         // what has been freed, to the system; takes some milliseconds
double processorTime();      // seconds that this program has worked

// Shows a web address in the player's browser. Only http and https; false: it cannot be shown.
bool openAddress(std::string_view url);

}  // namespace platform
