#include "platform/device/device.h"
#include <SDL.h>
#include <spawn.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>
#include <algorithm>
#include <fstream>
#include <thread>

extern char** environ;

namespace platform {

const Device& device() {
    static const Device d = [] {
        Device d;
        std::ifstream("/sys/class/dmi/id/sys_vendor") >> d.manufacturer;
        if (d.manufacturer.empty()) d.manufacturer = "unknown";
        d.system = SDL_GetPlatform();
        SDL_DisplayMode mode;
        if (SDL_WasInit(SDL_INIT_VIDEO) && SDL_GetDesktopDisplayMode(0, &mode) == 0) {
            d.screenWidth = mode.w;
            d.screenHeight = mode.h;
            float dpi = 0;
            if (SDL_GetDisplayDPI(0, &dpi, nullptr, nullptr) == 0 && dpi > 0) d.dotsPerInch = dpi;
        }
        return d;
    }();
    return d;
}
std::string_view version() { return PROGRAM_VERSION; }
size_t memoryUse() {
    size_t all = 0, resident = 0;
    std::ifstream("/proc/self/statm") >> all >> resident;
    return resident * size_t(sysconf(_SC_PAGESIZE));
}
double processorTime() {
    rusage u;
    getrusage(RUSAGE_SELF, &u);
    return double(u.ru_utime.tv_sec + u.ru_stime.tv_sec) + double(u.ru_utime.tv_usec + u.ru_stime.tv_usec) / 1e6;
}

bool openAddress(const std::string& url) {
    if (!url.starts_with("http://") && !url.starts_with("https://")) return false;
    if (std::any_of(url.begin(), url.end(), [](unsigned char c) { return c <= ' ' || c == 127; })) return false;
    std::string program = "xdg-open", address = url;
    char* words[] = {program.data(), address.data(), nullptr};
    pid_t child;
    if (posix_spawnp(&child, "xdg-open", nullptr, nullptr, words, environ) != 0) return false;
    std::thread([child] { waitpid(child, nullptr, 0); }).detach();
    return true;
}

}  // namespace platform
