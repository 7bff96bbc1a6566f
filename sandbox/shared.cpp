#include "sandbox/shared.h"
#include <fcntl.h>
#include <sys/file.h>
#include <sys/prctl.h>
#include <unistd.h>
#include <cstdio>
#include <cstdlib>
#include "platform/data/file.h"
#include "sandbox/guest.h"

namespace sandbox {

// Two files coordinate the processes. FILE.server is locked by the process that serves, and contains the line
// with its ports. FILE.users has a shared lock of each process that needs the server; once the server can
// lock it alone, nobody is left.
static int open(const std::string& path) {
    const int file = ::open(path.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
    if (file >= 0) return file;
    std::perror(path.c_str());
    std::exit(1);
}

static int server = -1;
bool takeMemory(const std::string& memory) {
    server = open(memory + ".server");
    return ::flock(server, LOCK_EX | LOCK_NB) == 0;
}

[[noreturn]] static void stay(const std::string& place) {
    std::string line;
    const int served = open(place);
    while (!line.ends_with('\n')) {
        ::usleep(2000);
        // The server failed to start, and has said why.
        if (::flock(served, LOCK_SH | LOCK_NB) == 0) std::exit(1);
        platform::readFile(place, line);
    }
    std::fputs(line.c_str(), stdout);
    std::fflush(stdout);
    while (true) ::pause();
}
void share(const std::string& memory) {
    const std::string place = memory + ".server", users = memory + ".users";
    const int mine = open(users);
    ::flock(mine, LOCK_SH);  // waits for a server that is shutting down
    if (!takeMemory(memory)) stay(place);
    if (::ftruncate(server, 0) != 0 || ::fork() != 0) {
        ::close(server);  // the serving process keeps the lock
        stay(place);
    }
    ::setsid();
    ::prctl(PR_SET_PDEATHSIG, 0);
    ::close(mine);
    for (const int stream : {0, 1}) ::dup2(open("/dev/null"), stream);
    struct Watch : Object {};
    static const auto owner = make<Watch>();
    static const int others = open(users);
    every(owner.get(), 1, [] {
        if (::flock(others, LOCK_EX | LOCK_NB) == 0) Doors::end();
    });
}
void tell(const std::string& line) {
    if (server >= 0 && ::pwrite(server, line.data(), line.size(), 0) != ssize_t(line.size())) {
        std::perror("sandbox");
        std::exit(1);
    }
    std::fputs(line.c_str(), stdout);
    std::fflush(stdout);
}

}  // namespace sandbox
