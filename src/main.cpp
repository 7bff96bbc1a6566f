// The game's program.   game [--headless] [--name=value ...]
#include <algorithm>
#include <csignal>
#include <cstdio>
#include <optional>
#include <thread>
#include "core/data/GameGlobals.h"
#include "core/input/QFKeyboard.h"
#include "core/sound/SoundManager.h"
#include "core/ui/interfaceSound.h"
#include "gallery/fight.h"
#include "gallery/gallery.h"
#include "gallery/world.h"
#include "platform/data/file.h"
#include "platform/data/json.h"
#include "platform/data/store.h"
#include "platform/platform.h"
#include "tamlings/main/TamlingsMain.h"
#include "tamlings/services/PlayMoneyStore.h"
#include "viewer/viewer.h"

using namespace platform;

// What the program can open, by the option that asks for it; the last one is the game itself, which begins in
// the world if "world" names a player.
static constexpr struct {
    std::string_view word;
    void (*open)(Stage& stage, const Value& words);
} modes[] = {
    {"gallery",
     [](Stage&, const Value& w) { gallery::open(app(), w["gallery"].isText() ? w["gallery"].toInt() : 0); }},
    {"zone", [](Stage&, const Value& w) { gallery::openZone(app(), w["zone"].toText()); }},
    {"fight", [](Stage&, const Value& w) { gallery::openFight(app(), w); }},
    {"viewer", [](Stage&, const Value& w) { viewer::open(app(), w["base_url"].toText()); }},
    {"",
     [](Stage& stage, const Value& words) {
         tamlings::DeviceServices device;
         if (words.has("sandbox")) device.inApp = make<tamlings::PlayMoneyStore>();
         stage.add(make<tamlings::TamlingsMain>(words, device));
     }},
};

// "--dev=1" and "--dev 1" are {"dev": "1"}. What the sandbox says about itself tells where the servers are.
static Value read(int count, char** words) {
    Value all = Value::object();
    for (int i = 1; i < count; ++i) {
        std::string_view word = words[i];
        if (!word.starts_with("--")) {
            std::fprintf(stderr, "Options begin with --, but not %s\n", words[i]);
            std::exit(1);
        }
        word.remove_prefix(2);
        const size_t sign = std::min(word.find('='), word.size());
        const std::string_view name = word.substr(0, sign);
        if (sign < word.size())
            all.set(name, word.substr(sign + 1));
        else if (i + 1 < count && words[i + 1][0] != '-')
            all.set(name, words[++i]);
        else
            all.set(name, true);
    }
    if (const Value sandbox = parseJson(all["sandbox"].text()).value; sandbox.has("web")) {
        const std::string url = "https://127.0.0.1:" + sandbox["web"].toText();
        httpTrust(sandbox["authority"].toText());
        for (const char* address : {"base_url", "cdn_url"})
            if (!all.has(Value::Key(std::string_view(address)))) all.set(address, url);
    }
    return all;
}

int main(int count, char** arguments) {
    std::signal(SIGPIPE, SIG_IGN);  // whoever reads the log may leave earlier
    const Value words = read(count, arguments);
    setStoreFolder(words["store"].toText());  // if it is not named: where the user's data lie
    if (words.has("authority")) {
        std::string pem;
        if (!readFile(words["authority"].toText(), pem)) {
            std::fprintf(stderr, "The authority's certificate cannot be read\n");
            return 1;
        }
        httpTrust(pem);
    }
    // More threads wait for each other longer than they draw.
    App app({.threads = std::clamp(int(std::thread::hardware_concurrency()) / 2, 1, 4)});
    words.read("cdn_url", core::GameGlobals::cdnURL);
    if (words.has("strip")) {
        const std::string file = viewer::strip(app, words);
        if (file.empty()) return 1;
        std::puts(file.c_str());
        return 0;
    }
    std::optional<Speakers> speakers;
    if (!words.has("headless")) {
        if (const std::string why = app.openWindow({.title = "Tamlings", .icon = picture("GameIcon")});
            !why.empty()) {
            std::fprintf(stderr, "%s\nWithout one: ./play --headless\n", why.c_str());
            return 1;
        }
        speakers.emplace();
    }
    core::QFKeyboard::init(*app.stage);
    app.stage->on(KeyDown, &app, [&app](KeyEvent& e) {
        if (e.key == Key::F11 && !e.repeat) app.setFullscreen(!app.fullscreen());
    });
    const auto sounds = make<core::SoundManager>();
    core::interfaceSoundPlayer = [](const std::string& url, int start) {
        core::SoundManager::playSFX(url, start);
    };
    for (const auto& mode : modes)
        if (mode.word.empty() || words.has(Value::Key(mode.word))) {
            mode.open(*app.stage, words);
            break;
        }
    app.run();
}
