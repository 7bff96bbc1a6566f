// What one waits for: the program's first picture, and the compiler.
#include "bench.h"
#include <cstdio>
#include <cstdlib>
#include <fstream>

// How long a shell command takes.
static double secondsFor(const std::string& command) {
    bool good = true;
    const double ms = median(1, [&] { good &= std::system(command.c_str()) == 0; });
    if (!good) std::fprintf(stderr, "This command failed: %s\n", command.c_str());
    return good ? ms / 1000 : 1e9;
}

BUDGET("program start to first picture, without network", 0.3, "s") {
    return secondsFor("SDL_VIDEODRIVER=dummy SDL_AUDIODRIVER=dummy '" PROGRAM "' --first-picture");
}

BUDGET("program start to the account chooser, taking clicks", 1, "s") {
    return secondsFor("XDG_DATA_HOME='" FOLDER "' '" PROGRAM "' --chooser");
}

// A small panel as screens have them, against the same file with standard headers alone.
BUDGET("the platform's headers in a small source file", 0.3, "s to compile") {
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
    return secondsFor(compile + "panel.cpp'") - secondsFor(compile + "plain.cpp'");
}
