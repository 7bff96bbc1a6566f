#include "platform/data/file.h"
#include <fcntl.h>
#include <unistd.h>
#include <cstdio>
#include <fstream>
#include <iterator>

namespace platform {

bool readFile(const std::string& path, std::string& to) {
    std::ifstream f(path, std::ios::binary);
    if (!f) return false;
    to.assign(std::istreambuf_iterator<char>(f), {});
    return !f.bad();
}
bool writeFile(const std::string& path, std::string_view data) {
    const std::string fresh = path + ".new" + std::to_string(::getpid());  // another game may be writing, too
    const int fd = ::open(fresh.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0600);
    bool good = fd >= 0;
    while (good && !data.empty()) {
        const ssize_t n = ::write(fd, data.data(), data.size());
        good = n > 0;
        data.remove_prefix(size_t(good ? n : 0));
    }
    good = good && ::fsync(fd) == 0;
    if (fd >= 0) good = ::close(fd) == 0 && good;
    good = good && std::rename(fresh.c_str(), path.c_str()) == 0;
    if (!good) ::unlink(fresh.c_str());
    return good;
}

}  // namespace platform
