/*
 * Reads and writes whole files through POSIX calls. Writing goes to a neighbouring file that takes
 * the real name only once it is complete.
 */
#include "platform/data/file.h"
#include <fcntl.h>
#include <unistd.h>
#include <cstdio>

namespace platform {

bool readFile(const std::string& path, std::string& to) {
    const int fd = ::open(path.c_str(), O_RDONLY | O_CLOEXEC);
    if (fd < 0) return false;
    to.clear();
    char piece[65536];
    ssize_t got = ::read(fd, piece, sizeof piece);
    while (got > 0) {
        to.append(piece, size_t(got));
        got = ::read(fd, piece, sizeof piece);
    }
    ::close(fd);
    // 0 is the end of the file, -1 an error; after an error `to` may hold the pieces read so far.
    return got == 0;
}
bool writeFile(const std::string& path, std::string_view data) {
    const std::string fresh = path + ".new" + std::to_string(::getpid());  // another game may be writing, too
    const int fd = ::open(fresh.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0600);
    bool good = fd >= 0;
    while (good && !data.empty()) {
        const ssize_t written = ::write(fd, data.data(), data.size());
        good = written > 0;
        if (good) data.remove_prefix(size_t(written));
    }
    // Must come before the rename, or a crash could leave the new name on data that had not
    // reached the disk.
    good = good && ::fsync(fd) == 0;
    if (fd >= 0) good = ::close(fd) == 0 && good;
    good = good && std::rename(fresh.c_str(), path.c_str()) == 0;
    if (!good) ::unlink(fresh.c_str());
    return good;
}

}  // namespace platform
