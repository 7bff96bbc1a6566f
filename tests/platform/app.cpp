#include <SDL2/SDL.h>
#include <sys/socket.h>
#include <sys/un.h>
#include <unistd.h>
#include <chrono>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <thread>
#include "platform/data/store.h"
#include "test.h"

namespace {
struct Setting {  // an environment variable, for one test
    std::string name, before;
    Setting(const char* name, const std::string& value) : name(name) {
        if (const char* b = std::getenv(name)) before = b;
        setenv(name, value.c_str(), 1);
    }
    ~Setting() { before.empty() ? unsetenv(name.c_str()) : setenv(name.c_str(), before.c_str(), 1); }
};
}  // namespace

TEST_CASE("app: every frame has the same order") {
    auto a = make<App>();
    Stage& s = *a->stage;
    std::string told;
    a->frame.add(&s, [&] { told += "frame1 "; });
    a->frame.add(&s, [&] { told += "frame2"; });
    tween(&s, 1, 0, 1, [&](float) { told += "tween "; });
    after(&s, 0.1, [&] { told += "timer "; });
    inBackground(
        &s, [] { return 0; }, [&](int) { told += "job "; });
    CHECK(awaitJob(5));
    a->step(0.1);
    CHECK(told == "job timer tween frame1 frame2");
}

TEST_CASE("app: keeps its frame rate, and does not rush after a stall") {
    using clock = std::chrono::steady_clock;
    auto a = make<App>(AppOptions{.width = 64, .height = 64});
    a->framesPerSecond = 60;
    const auto start = clock::now();
    float longest = 0;
    int frames = 0;
    a->frame.add(a->stage.get(), [&](float seconds) {
        longest = std::max(longest, seconds);
        if (++frames == 10) std::this_thread::sleep_for(std::chrono::milliseconds(600));
        if (gameTime() > 0.8) a->quit();
    });
    const double worked = processorTime();
    a->run();
    const double passed = std::chrono::duration<double>(clock::now() - start).count();
    CHECK(longest <= 0.251f);
    CHECK(longest > 0.2f);
    CHECK(frames < 45);                // 48 or more without the stall
    CHECK(passed - gameTime() > 0.3);  // game time stood still during the stall
    CHECK(processorTime() - worked < 0.3);
}

TEST_CASE("app: reports a missing display") {
    const Setting driver("SDL_VIDEODRIVER", "x11"), display("DISPLAY", "127.0.0.1:9999");
    auto a = make<App>();
    const std::string why = a->openWindow({.title = "Nowhere"});
    CHECK(why.starts_with("There is no display"));
    a->step(0.1);  // continues without a display
}

TEST_CASE("app: the key of a letter is the same on every keyboard layout") {
    const Setting driver("SDL_VIDEODRIVER", "dummy");
    auto a = make<App>();
    REQUIRE(a->openWindow({.title = "Keys"}).empty());
    int got = 0;
    a->stage->on(KeyDown, a.get(), [&](KeyEvent& e) { got = e.key; });
    const struct {
        SDL_Scancode place;
        SDL_Keycode writes;
        int key;
    } cases[] = {{SDL_SCANCODE_V, 0x43c, 'v'},  // Russian
                 {SDL_SCANCODE_Q, 'a', 'a'},    // French
                 {SDL_SCANCODE_SEMICOLON, 0xf6, 0xf6},
                 {SDL_SCANCODE_LEFT, SDLK_LEFT, Key::Left},
                 {SDL_SCANCODE_KP_ENTER, SDLK_KP_ENTER, Key::Enter}};
    for (const auto& c : cases) {
        SDL_Event e{};
        e.type = SDL_KEYDOWN;
        e.key.keysym.scancode = c.place;
        e.key.keysym.sym = c.writes;
        SDL_PushEvent(&e);
        a->step(0.1);
        CHECK(got == c.key);
    }

    std::string typed;
    a->stage->typed.add(a.get(), [&](std::string_view t) { typed += t; });
    for (const int held : {0, int(KMOD_LCTRL), KMOD_LCTRL | KMOD_RALT}) {
        SDL_Event e{};
        e.type = SDL_KEYDOWN;
        e.key.keysym.mod = Uint16(held);
        SDL_PushEvent(&e);
        e = {};
        e.type = SDL_TEXTINPUT;
        e.text.text[0] = char('0' + bool(held & KMOD_CTRL) + bool(held & KMOD_ALT));
        SDL_PushEvent(&e);
    }
    a->step(0.1);
    CHECK(typed == "02");  // Ctrl and a letter is a command, not text

    SDL_Event e{};
    e.type = SDL_KEYDOWN;
    e.key.keysym.sym = SDLK_LCTRL;
    e.key.keysym.mod = KMOD_LCTRL;
    SDL_PushEvent(&e);
    e = {};
    e.type = SDL_TEXTINPUT;
    e.text.text[0] = '3';
    SDL_PushEvent(&e);
    a->step(0.1);
    CHECK(typed == "023");  // an input method may send a word at any time
}

TEST_CASE("app: a lifted finger leaves the pointer there") {  // or nothing could be tapped twice
    const Setting driver("SDL_VIDEODRIVER", "dummy");
    auto a = make<App>();
    REQUIRE(a->openWindow({.title = "Touch"}).empty());
    const auto button = a->stage->add(make<Box>(50.f, 50.f, Color(0xffffffff)));
    std::string told;
    button->on(Over, a.get(), [&] { told += "over "; });
    button->on(Out, a.get(), [&] { told += "out "; });
    button->on(Click, a.get(), [&] { told += "click "; });
    const auto tap = [&](int place) {
        for (const auto type : {SDL_MOUSEBUTTONDOWN, SDL_MOUSEBUTTONUP}) {
            SDL_Event e{};
            e.type = type;
            e.button.which = SDL_TOUCH_MOUSEID;
            e.button.button = SDL_BUTTON_LEFT;
            e.button.x = e.button.y = place;
            SDL_PushEvent(&e);
            a->step(0.1);
        }
    };
    tap(20);
    tap(30);
    CHECK(told == "over click click ");
    tap(200);
    CHECK(told == "over click click out ");
    // What appears there later is not under it.
    tap(20);
    a->step(0.1);
    told.clear();
    const auto cover = a->stage->add(make<Box>(50.f, 50.f, Color(0xffffffff)));
    cover->on(Over, a.get(), [&] { told += "cover "; });
    a->step(0.1);
    CHECK(told == "out ");
    cover->removeFromParent();
    a->step(0.1);
    CHECK(told == "out ");
    tap(20);
    CHECK(told == "out over click ");
}

TEST_CASE("app: a long word being composed arrives whole") {
    const Setting driver("SDL_VIDEODRIVER", "dummy");
    auto a = make<App>();
    REQUIRE(a->openWindow({.title = "Keys"}).empty());
    std::string composed;
    a->stage->composed.add(a.get(), [&](std::string_view t, int) { composed = t; });
    CHECK(SDL_GetHintBoolean(SDL_HINT_IME_SUPPORT_EXTENDED_TEXT, SDL_FALSE));  // or SDL would cut the word
    const char* const word = "こんにちはみなさんげんきですか";
    SDL_Event e{};
    e.type = SDL_TEXTEDITING_EXT;
    e.editExt.text = SDL_strdup(word);
    SDL_PushEvent(&e);
    a->step(0.1);
    CHECK(composed == word);
}

TEST_CASE("app: hanging speakers do not delay its end") {
    const std::string path = storeFolder() + "-sound";
    sockaddr_un address{AF_UNIX, {}};
    path.copy(address.sun_path, sizeof address.sun_path - 1);
    const int server = socket(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC, 0);  // takes a call and never answers
    REQUIRE(bind(server, reinterpret_cast<sockaddr*>(&address), sizeof address) == 0);
    REQUIRE(listen(server, 1) == 0);
    const Setting driver("SDL_AUDIODRIVER", "pulseaudio"), place("PULSE_SERVER", "unix:" + path);
    const auto start = std::chrono::steady_clock::now();
    {
        const Speakers speakers;
        std::this_thread::sleep_for(std::chrono::milliseconds(300));
    }
    CHECK(std::chrono::steady_clock::now() - start < std::chrono::seconds(5));
    close(server);  // so that they stop hanging
    unlink(path.c_str());
}

TEST_CASE("device: only web addresses reach the browser, safe from the shell") {
    const std::string folder = storeFolder() + "/browser";
    std::filesystem::create_directories(folder);
    std::ofstream(folder + "/xdg-open") << "#!/bin/sh\nprintf '%s|' \"$#\" \"$1\" >" << folder << "/part\n"
                                        << "mv " << folder << "/part " << folder << "/told\n";
    std::filesystem::permissions(folder + "/xdg-open", std::filesystem::perms::owner_all);
    const Setting path("PATH", folder + ":" + std::getenv("PATH"));
    for (const char* bad : {"", "file:///etc/passwd", "javascript:alert(1)", "--help", "httpx://a", "http:/a",
                            "http://a b", "http://a\n", " http://a", "/usr/bin/xterm"}) {
        CAPTURE(bad);
        CHECK_FALSE(openAddress(bad));
    }
    CHECK(openAddress("HTTPS://example.org/?a=1&b=$(reboot);`id`'\""));
    for (int i = 0; i < 6000 && !std::filesystem::exists(folder + "/told"); ++i)
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
    std::string told;
    std::getline(std::ifstream(folder + "/told"), told);
    CHECK(told == "1|HTTPS://example.org/?a=1&b=$(reboot);`id`'\"|");
}
