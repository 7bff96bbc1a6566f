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

// How much longer a small panel, as screens have them, compiles than a file with two standard headers: in the
// time that these take, so that the limit holds on any machine.
BUDGET("the platform's headers in a small source file", 1.3,
       "of the compiler's time for <string> and <vector>") {
    std::ofstream(FOLDER "/panel.cpp") << R"(#include "platform/draw/stage.h"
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
)";
    std::ofstream(FOLDER "/plain.cpp")
        << "#include <string>\n#include <vector>\nstd::vector<std::string> v;\n";
    const std::string compile = COMPILER " -std=c++20 -O2 -I'" SOURCE "' -c -o /dev/null '" FOLDER "/";
    double plain = 1e9, panel = 1e9;
    for (int i = 0; i < 2; ++i) {  // in turn: a machine may be twice as fast a moment later
        plain = std::min(plain, secondsFor(compile + "plain.cpp'"));
        panel = std::min(panel, secondsFor(compile + "panel.cpp'"));
    }
    return panel / plain - 1;
}
