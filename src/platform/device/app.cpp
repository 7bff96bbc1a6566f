#include "platform/device/app.h"
#include <SDL.h>
#include <algorithm>
#include <chrono>
#include <cstring>
#include "platform/base/log.h"
#include "platform/draw/render.h"
#include "platform/net/http.h"
#include "platform/net/socket.h"
#include "platform/sound/sound.h"

namespace platform {

static App* current = nullptr;
App& app() { return *current; }
static double now() {
    return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

struct App::Window {
    SDL_Window* window = nullptr;
    SDL_Cursor *arrow = nullptr, *hand = nullptr;
};

App::App(const AppOptions& o) : stage(make<Stage>(o.width, o.height)) {
    current = this;
    setBandThreads(o.threads);
    if (o.headless) return;
    SDL_SetHint(SDL_HINT_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR, "0");
    // Else SDL starts OpenGL for a plain surface: 125 MB, and 4 ms a frame without a graphics card.
    SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0");
    SDL_Window* w = nullptr;
    if (SDL_Init(SDL_INIT_VIDEO) == 0)
        w = SDL_CreateWindow(o.title, SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, o.width, o.height,
                             SDL_WINDOW_RESIZABLE);
    if (!w) {
        failed_ = true;
        logLine(std::string("No window can be opened: ") + SDL_GetError());
        return;
    }
    window_ = new Window{w, SDL_CreateSystemCursor(SDL_SYSTEM_CURSOR_ARROW), SDL_CreateSystemCursor(SDL_SYSTEM_CURSOR_HAND)};
    SDL_SetWindowMinimumSize(w, 480, 320);
    SDL_StartTextInput();
    stage->readClipboard = [] {
        char* c = SDL_GetClipboardText();
        std::string s = c ? c : "";
        SDL_free(c);
        return s;
    };
    stage->writeClipboard = [](std::string_view s) { SDL_SetClipboardText(std::string(s).c_str()); };
}
App::~App() {
    stage->removeAll();
    dropScripts();
    dropTweens();
    dropTimers();
    setBandThreads(1);
    if (window_) {
        SDL_FreeCursor(window_->arrow);
        SDL_FreeCursor(window_->hand);
        SDL_DestroyWindow(window_->window);
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
        delete window_;
    }
    current = nullptr;
}

void App::quit() {
    if (std::exchange(quit_, true)) return;
    exiting.emit();
}
void App::setFullscreen(bool on) {
    if (window_) SDL_SetWindowFullscreen(window_->window, on ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0);
}
bool App::fullscreen() const {
    return window_ && SDL_GetWindowFlags(window_->window) & SDL_WINDOW_FULLSCREEN_DESKTOP;
}

void App::input() {
    if (!window_) return;
    Ref<Stage> s = stage;
    SDL_Event e;
    while (SDL_PollEvent(&e)) {
        const SDL_Keymod m = SDL_GetModState();
        PointerEvent p;
        p.shift = m & KMOD_SHIFT;
        p.ctrl = m & KMOD_CTRL;
        auto at = [](int x, int y) { return Point{float(x), float(y)}; };
        auto button = [](int b) { return b == SDL_BUTTON_RIGHT ? 2 : b == SDL_BUTTON_MIDDLE ? 1 : 0; };
        switch (e.type) {
            case SDL_QUIT: quit(); break;
            case SDL_MOUSEMOTION: s->pointerMove(at(e.motion.x, e.motion.y), p); break;
            case SDL_MOUSEBUTTONDOWN: s->pointerDown(at(e.button.x, e.button.y), button(e.button.button), p); break;
            case SDL_MOUSEBUTTONUP:
                s->pointerUp(at(e.button.x, e.button.y), button(e.button.button), p);
                if (e.button.which == SDL_TOUCH_MOUSEID) s->pointerLeft();
                break;
            case SDL_MOUSEWHEEL: s->pointerWheel(s->pointer(), e.wheel.preciseY, p); break;
            case SDL_KEYDOWN:
            case SDL_KEYUP: {
                KeyEvent k;
                k.key = e.key.keysym.sym;
                k.shift = m & KMOD_SHIFT;
                k.ctrl = m & KMOD_CTRL;
                k.repeat = e.key.repeat;
                s->key(e.type == SDL_KEYDOWN, k);
                break;
            }
            case SDL_TEXTINPUT: s->text(e.text.text); break;
            case SDL_TEXTEDITING: s->compose(e.edit.text, e.edit.start); break;
            case SDL_WINDOWEVENT:
                switch (e.window.event) {
                    case SDL_WINDOWEVENT_SIZE_CHANGED: s->resize(e.window.data1, e.window.data2); [[fallthrough]];
                    case SDL_WINDOWEVENT_EXPOSED: present({{0, 0, s->width(), s->height()}}); break;
                    case SDL_WINDOWEVENT_LEAVE: s->pointerLeft(); break;
                    case SDL_WINDOWEVENT_FOCUS_GAINED: activated.emit(); break;
                    case SDL_WINDOWEVENT_FOCUS_LOST: deactivated.emit(); break;
                }
                break;
        }
    }
    if (hand_ != s->hand()) {
        hand_ = s->hand();
        SDL_SetCursor(hand_ ? window_->hand : window_->arrow);
    }
}

void App::present(const std::vector<IRect>& changed) {
    if (!window_ || changed.empty()) return;
    const Bitmap& s = stage->screen();
    SDL_Surface* w = SDL_GetWindowSurface(window_->window);
    if (!w || w->w != s.width() || w->h != s.height()) return;  // the window's next event tells its new size
    std::vector<SDL_Rect> rects;
    for (const IRect& r : changed) {
        for (int y = r.y0; y < r.y1; ++y)
            std::memcpy(static_cast<char*>(w->pixels) + y * w->pitch + r.x0 * 4, s.pixels() + y * s.stride() + r.x0,
                        size_t(r.w()) * 4);
        rects.push_back({r.x0, r.y0, r.w(), r.h()});
    }
    SDL_UpdateWindowSurfaceRects(window_->window, rects.data(), int(rects.size()));
}

void App::step(float dt) {
    Ref<App> self(this);
    const double t0 = now();
    moveClock(double(dt));
    input();
    deliverJobs();
    pollSockets();
    sweepHttp();
    deliverSounds();
    stepTimers();
    stepTweens();
    frame.emit(dt);
    const double t1 = now();
    const auto& changed = stage->render();
    const double t2 = now();
    present(changed);
    cost = {(t1 - t0) * 1e3, (t2 - t1) * 1e3, (now() - t2) * 1e3};
}

void App::run() {
    double last = now(), due = last;
    while (!quit_ && !failed_) {
        const double t = now();
        step(float(std::min(0.25, t - last)));
        last = t;
        due = std::max(due + 1.0 / std::clamp(framesPerSecond, 1, 120), now() - 0.1);  // a stall brings no burst
        if (const double wait = due - now(); wait > 0) SDL_Delay(Uint32(wait * 1000 + 0.5));
    }
}

}  // namespace platform
