// A window to click in. Arguments: seconds to run, "first" to stop after the first picture.
#include "art.h"
#include "platform/device/app.h"
#include "platform/sound/sound.h"
#include <algorithm>
#include <chrono>
#include <cstdlib>
#include <cstring>
#include <sys/resource.h>

static std::vector<unsigned char> file(const char* p) {
    std::vector<unsigned char> v;
    if (FILE* f = std::fopen(p, "rb")) {
        int c;
        while ((c = std::fgetc(f)) != EOF) v.push_back((unsigned char)c);
        std::fclose(f);
    }
    return v;
}

class Button : public Container {
public:
    Signal<> pressed;
    Button(const std::string& text, Color c) {
        auto face = add(make<Picture>(panel(170, 44, c)));
        auto label =
            add(make<Label>(text, TextStyle{.size = 18, .outline = 2, .align = Align::Center, .wrap = 170}));
        label->y = 9;
        pointerChildren = false;
        on(Over, this, [face] { face->color = {1.2f, 1.2f, 1.2f}; });
        on(Out, this, [face] { face->color = {}; });
        on(Click, this, [this] { pressed.emit(); });
    }
};

int main(int argc, char** argv) {
    auto start = std::chrono::steady_clock::now();
    auto font = file("../art/font/LilitaOne-Regular.ttf");
    setFont(font.data(), font.size());
    App a({.title = "Display list on SDL"});
    auto back = a.stage->add(make<Picture>(landscape(1280, 720)));
    auto hero = a.stage->add(make<Picture>(figure(0xff3060b0u, 250, 250)));
    hero->x = 200;
    hero->y = 350;
    auto button = a.stage->add(make<Button>("Jump!", 0xffc05030u));
    button->x = 40;
    button->y = 40;
    auto name = a.stage->add(make<InputField>(260.f, TextStyle{.size = 20, .outline = 2}));
    name->x = 40;
    name->y = 110;
    name->allowed = "A-Za-z ";
    auto log = a.stage->add(make<HtmlView>(300.f, 120.f, TextStyle{.size = 14, .outline = 1.5f}));
    log->x = 40;
    log->y = 170;
    log->setStyleSheet(".n{color:#ffd040}");
    int jumps = 0;
    button->pressed.add(button.get(), [&] {
        log->append("<div>Jump <span class=\"n\">" + std::to_string(++jumps) + "</span> for " + name->text() +
                    "</div>");
        tween(hero, 0.3f, {.y = 250})->repeat(1, true);
    });
    name->on(Submitted, name.get(),
             [&] { log->append("<div>Hello, <span class=\"n\">" + name->text() + "</span></div>"); });
    if (argc > 2 && !std::strcmp(argv[2], "first")) {
        a.step(0);
        rusage u;
        getrusage(RUSAGE_SELF, &u);
        std::printf(
            "first picture after %.1f ms in main, peak %.1f MB\n",
            std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count(),
            u.ru_maxrss / 1024.);
        return 0;
    }
    bool busy = argc > 2 && !std::strcmp(argv[2], "busy");
    openAudio();
    auto beep = file("data/beep.mp3");
    auto s = Sound::fromMp3(beep.data(), beep.size());
    button->pressed.add(button.get(), [&] { play(s); });
    std::vector<double> draw, present;
    int frames = 0;
    a.frame.add(button.get(), [&] {
        if (busy) back->x = float(frames % 2);
        ++frames;
        if (frames > 5) {
            draw.push_back(a.cost.draw);
            present.push_back(a.cost.present);
        }
    });
    after(button.get(), float(std::atof(argc > 1 ? argv[1] : "3")), [&] { a.quit(); });
    a.run();
    std::sort(draw.begin(), draw.end());
    std::sort(present.begin(), present.end());
    std::printf("%d frames in %.2f s, median draw %.3f ms, present %.3f ms, jumps %d, name '%s'\n", frames,
                a.time(), draw[draw.size() / 2], present[present.size() / 2], jumps, name->text().c_str());
}
