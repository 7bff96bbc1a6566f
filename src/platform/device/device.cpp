#include "platform/device/device.h"
#include <SDL.h>
#include <malloc.h>
#include <spawn.h>
#include <sys/resource.h>
#include <sys/stat.h>
#include <sys/utsname.h>
#include <sys/wait.h>
#include <unistd.h>
#include <algorithm>
#include <ctime>
#include <fstream>
#include <vector>

extern char** environ;

namespace platform {

Device& device() {
    static Device own = [] {
        Device own;
        utsname system;
        if (uname(&system) == 0) own.system = std::string(system.sysname) + ' ' + system.release;
        own.manufacturer = SDL_GetPlatform();
        return own;
    }();
    return own;
}

std::string_view version() { return PROGRAM_VERSION; }
std::string whenBuilt() {
    struct stat program {};
    tm time{};
    char text[20] = "";
    if (stat("/proc/self/exe", &program) == 0 && localtime_r(&program.st_mtime, &time))
        strftime(text, sizeof text, "%F %T", &time);
    return text;
}
size_t memoryUse() {
    size_t all = 0, resident = 0;
    std::ifstream("/proc/self/statm") >> all >> resident;
    return resident * size_t(sysconf(_SC_PAGESIZE));
}
void returnMemory() { ::malloc_trim(0); }
double processorTime() {
    rusage u{};
    getrusage(RUSAGE_SELF, &u);
    const auto seconds = [](const timeval& t) { return double(t.tv_sec) + double(t.tv_usec) * 1e-6; };
    return seconds(u.ru_utime) + seconds(u.ru_stime);
}

bool openAddress(std::string_view url) {
    std::string address(url), scheme = address.substr(0, address.find("://"));
    std::transform(scheme.begin(), scheme.end(), scheme.begin(),
                   [](unsigned char letter) { return std::tolower(letter); });
    if (scheme != "http" && scheme != "https") return false;
    if (std::any_of(address.begin(), address.end(), [](unsigned char c) { return c <= ' ' || c == 127; }))
        return false;
    static std::vector<pid_t> opened;  // the system keeps those that have ended until waitpid()
    std::erase_if(opened, [](pid_t p) { return waitpid(p, nullptr, WNOHANG) != 0; });
    char program[] = "xdg-open", *words[] = {program, address.data(), nullptr};
    pid_t child;
    if (posix_spawnp(&child, program, nullptr, nullptr, words, environ) != 0) return false;
    opened.push_back(child);
    return true;
}

}  // namespace platform
