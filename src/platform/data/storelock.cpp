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
// killed. Network drives lock only what can be written: there it is a file.
static int descriptor = -1, depth = 0;  // of what is locked; StoreLocks within each other
static int openLock() {
    const int folder = ::open(storeFolder().c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    if (folder < 0 || ::flock(folder, LOCK_EX | LOCK_NB) == 0 || errno == EWOULDBLOCK) return folder;
    ::close(folder);
    return ::open((storeFolder() + "/lock").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
}

// Removes the half-written files of programs that were killed; their names end with the program's number.
static void tidy() {
    std::error_code error;
    for (const auto& file : std::filesystem::directory_iterator(storeFolder(), error)) {
        const std::string extension = file.path().extension().string();
        const int writer = extension.starts_with(".new") ? std::atoi(extension.c_str() + 4) : 0;
        if (writer > 0 && ::kill(writer, 0) != 0 && errno == ESRCH)
            std::filesystem::remove(file.path(), error);
    }
}

StoreLock::StoreLock() {
    if (depth++ > 0) return;
    std::error_code error;
    std::filesystem::create_directories(storeFolder(), error);
    descriptor = openLock();
    // Where locking itself does not work, go on without: better than to save nothing.
    const auto taken = [] { return ::flock(descriptor, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK; };
    for (int tries = 0; descriptor >= 0 && taken(); ++tries) {
        if (tries < 500) {
            std::this_thread::sleep_for(std::chrono::milliseconds(10));
            continue;
        }
        ::close(descriptor);
        descriptor = -1;
    }
    if (descriptor >= 0) tidy();
}
StoreLock::~StoreLock() {
    if (--depth > 0 || descriptor < 0) return;
    ::close(descriptor);
    descriptor = -1;
}
bool StoreLock::held() const { return descriptor >= 0; }

}  // namespace platform
