// The game's program.
#include <cstdio>
#include <optional>
#include <string_view>
#include "core/data/GameGlobals.h"
#include "core/sound/SoundManager.h"
#include "core/ui/interfaceSound.h"
#include "gallery/gallery.h"
#include "platform/platform.h"

using namespace platform;

int main(int count, char** words) {
    bool headless = false;
    int page = 0;
    for (int i = 1; i < count; ++i) {
        const std::string_view word = words[i];
        if (word == "--headless") headless = true;
        if (word.starts_with("--content=")) core::GameGlobals::cdnURL = word.substr(10);
        if (word.starts_with("--gallery=")) page = std::atoi(words[i] + 10);
    }
    App app;
    if (!headless)
        if (const std::string why = app.openWindow({.title = "Tamlings"}); !why.empty()) {
            std::fprintf(stderr, "%s\nWithout one: ./play --headless\n", why.c_str());
            return 1;
        }
    std::optional<Speakers> speakers;
    if (!headless) speakers.emplace();
    const auto sounds = make<core::SoundManager>();
    core::interfaceSoundPlayer = [](const std::string& url, int start) {
        core::SoundManager::playSFX(url, start);
    };
    gallery::open(app, page);
    app.run();
}
