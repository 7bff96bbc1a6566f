// The game's servers, for development and tests. Prints their addresses in one line of JSON, and ends with
// the process that started it.
//   sandbox [--content=FOLDER] [--memory=FILE [--shared]] [--players=KIND] [--development]
// For tests, --clock=MILLISECONDS since 1970 sets a clock that only the test moves.
#include <sys/prctl.h>
#include <csignal>
#include <cstdio>
#include <filesystem>
#include "platform/base/clock.h"
#include "platform/data/json.h"
#include "sandbox/certificate.h"
#include "sandbox/commands.h"
#include "sandbox/guest.h"
#include "sandbox/lines.h"
#include "sandbox/shared.h"
#include "sandbox/web.h"

int main(int count, char** words) {
    ::prctl(PR_SET_PDEATHSIG, SIGTERM);
    std::string content = CONTENT, memory;
    bool shared = false;
    for (int i = 1; i < count; ++i) {
        const std::string word = words[i];
        if (word.starts_with("--content=")) content = std::filesystem::absolute(word.substr(10));
        if (word.starts_with("--memory=")) memory = std::filesystem::absolute(word.substr(9));
        if (word.starts_with("--players=")) sandbox::newcomers = word.substr(10);
        if (word == "--shared") shared = true;
        if (word == "--development") sandbox::development = true;
        if (word.starts_with("--clock=")) {
            sandbox::Doors::clockByHand = true;
            platform::setWallTime(platform::Value(word.substr(8)).toLong());
        }
    }
    std::filesystem::current_path(ROOT);
    if (!memory.empty()) {
        if (shared)
            sandbox::share(memory);
        else if (!sandbox::takeMemory(memory)) {
            std::fprintf(stderr, "Another sandbox keeps its players in %s\n", memory.c_str());
            return 1;
        }
        sandbox::keepPlayers(memory);
    }
    static const auto own =
        sandbox::certificate(std::filesystem::read_symlink("/proc/self/exe").string() + ".pem");

    platform::Value line;
    line.set("web", sandbox::openWeb(own.tls, content))
        .set("lines", sandbox::openLines())
        .set("authority", own.authority);
    sandbox::tell(platform::toJson(line) + "\n");
    sandbox::Doors::serve([] { sandbox::savePlayers(); });
}
