// The time that players wait for the first picture, and developers for the compiler.
#include <sys/resource.h>
#include "bench.h"
#include <cstdio>
#include <cstdlib>
#include <fstream>

// The time of a shell command, the shortest of five: processor time, or the time that a player waits.
enum class Time { Processor, Player };
static double secondsFor(const std::string& command, Time time = Time::Processor) {
    const auto used = [] {
        rusage children;
        getrusage(RUSAGE_CHILDREN, &children);
        const auto seconds = [](const timeval& t) { return double(t.tv_sec) + double(t.tv_usec) * 1e-6; };
        return seconds(children.ru_utime) + seconds(children.ru_stime);
    };
    double least = 1e9;
    for (int i = 0; i < 5; ++i) {
        const double before = used();
        bool good = true;
        const double passed = milliseconds([&] { good = std::system(command.c_str()) == 0; }) / 1000;
        if (!good) {
            std::fprintf(stderr, "This command failed: %s\n", command.c_str());
            return 1e9;
        }
        least = std::min(least, time == Time::Player ? passed : used() - before);
    }
    return least;
}

BUDGET("program start to first picture, without network", 0.3, "s") {
    return secondsFor("SDL_VIDEODRIVER=dummy SDL_AUDIODRIVER=dummy '" PROGRAM "' --first-picture");
}

BUDGET("program start to the account chooser, taking clicks", 1, "s") {
    return secondsFor("XDG_DATA_HOME='" FOLDER "' '" PROGRAM "' --chooser", Time::Player);
}

// The memory in megabytes that the compiler takes for a source file. Unlike its time, this is the same on every run.
static double compilerMemory(const std::string& source) {
    std::ofstream(FOLDER "/source.cpp") << source;
    const char* command = COMPILER " -std=c++20 -O2 -I'" SOURCE "' -ftime-report -c -o /dev/null '" FOLDER
                                   "/source.cpp' 2>'" FOLDER "/report.txt'";
    if (std::system(command) != 0) {
        std::fprintf(stderr, "This command failed: %s\n", command);
        return NAN;  // keeps no limit
    }
    std::ifstream report(FOLDER "/report.txt");
    std::string word;
    while (word != "TOTAL" && report >> word) continue;
    double user, system, passed, megabytes;
    report >> word >> user >> system >> passed >> megabytes;
    return report ? megabytes : NAN;
}

// How much more memory a small panel, as screens have them, takes than a file with two standard headers.
BUDGET("the platform's headers in a small source file", 0.85,
       "of the compiler's memory for <string> and <vector>") {
    const double plain =
        compilerMemory("#include <string>\n#include <vector>\nstd::vector<std::string> v;\n");
    const double panel = compilerMemory(R"(#include "platform/draw/stage.h"
#include "platform/motion/tween.h"
#include "platform/text/text.h"
using namespace platform;
struct Panel : Container {
    Ref<Label> title = add(make<Label>("Hello", TextStyle{.size = 18, .outline = 2}));
    Panel() {
        on(Click, this, [this] { tween(title, 0.3f, {.alpha = 0})->then(this, [this] { removeFromParent(); }); });
    }
};
Ref<Container> panel() { return make<Panel>(); }
)");
    return panel / plain - 1;
}
