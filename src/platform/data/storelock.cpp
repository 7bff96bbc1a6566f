#include "platform/data/storelock.h"
#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>
#include <cerrno>
#include <chrono>
#include <csignal>
#include <cstdlib>
#include <filesystem>
#include <thread>
#include "platform/data/store.h"

namespace platform {

// The folder itself is locked, so that no file is left behind; the system lets go of it when a program is
// killed.
static int folder = -1, depth = 0;

// A program that was killed while it wrote has left the half of a file, with its number in the name.
static void tidy() {
    std::error_code e;
    for (const auto& file : std::filesystem::directory_iterator(storeFolder(), e)) {
        const std::string end = file.path().extension().string();
        const int writer = end.starts_with(".new") ? std::atoi(end.c_str() + 4) : 0;
        if (writer > 0 && ::kill(writer, 0) != 0 && errno == ESRCH) std::filesystem::remove(file.path(), e);
    }
}

StoreLock::StoreLock() {
    if (depth++ > 0) return;
    std::error_code e;
    std::filesystem::create_directories(storeFolder(), e);
    folder = ::open(storeFolder().c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    for (int tries = 0; folder >= 0 && ::flock(folder, LOCK_EX | LOCK_NB) != 0; ++tries) {
        if (tries < 500) {
            std::this_thread::sleep_for(std::chrono::milliseconds(10));
            continue;
        }
        ::close(folder);
        folder = -1;
    }
    if (folder >= 0) tidy();
}
StoreLock::~StoreLock() {
    if (--depth > 0 || folder < 0) return;
    ::close(folder);
    folder = -1;
}
bool StoreLock::held() const { return folder >= 0; }

}  // namespace platform
