#include "platform/device/app.h"
#include "platform/net/net.h"
#include "platform/sound/sound.h"
#include "platform/draw/render.h"
#include <SDL.h>
#include <algorithm>
#include <chrono>
#include <cmath>
#include <cstring>

namespace platform {

static App* current = nullptr;
App& app() { return *current; }
static double now() {
    return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

struct App::Window {
    SDL_Window* w = nullptr;
    SDL_Renderer* r = nullptr;
    SDL_Texture* t = nullptr;
    SDL_Surface* surface = nullptr;
};

App::App(const AppOptions& o) : stage(make<Stage>(o.width, o.height)), fps(o.fps) {
    current = this;
    setBandThreads(o.threads);
    if (o.headless) return;
    SDL_SetHint(SDL_HINT_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR, "0");
    SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION,
                "0");  // else SDL starts OpenGL for it: 125 MB and 4 ms a frame without a GPU
    if (SDL_Init(SDL_INIT_VIDEO)) return;
    window_ = new Window;
    window_->w = SDL_CreateWindow(o.title, SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, o.width, o.height,
                                  SDL_WINDOW_RESIZABLE);
    if (SDL_getenv("PLATFORM_TEXTURE")) {  // the way for phones: the GPU scales one texture
        window_->r = SDL_CreateRenderer(window_->w, -1, 0);
        window_->t = SDL_CreateTexture(window_->r, SDL_PIXELFORMAT_ARGB8888, SDL_TEXTUREACCESS_STREAMING,
                                       o.width, o.height);
        SDL_RenderSetLogicalSize(window_->r, o.width, o.height);
    }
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
        if (window_->t) SDL_DestroyTexture(window_->t);
        if (window_->r) SDL_DestroyRenderer(window_->r);
        SDL_DestroyWindow(window_->w);
        SDL_Quit();
        delete window_;
    }
    current = nullptr;
}

void App::input() {
    if (!window_) return;
    SDL_Event e;
    while (SDL_PollEvent(&e)) {
        PointerEvent p;
        SDL_Keymod m = SDL_GetModState();
        p.shift = m & KMOD_SHIFT;
        p.ctrl = m & KMOD_CTRL;
        int ww = 1, wh = 1;
        SDL_GetWindowSize(window_->w, &ww, &wh);
        auto at = [&](int x, int y) {
            return window_->r ? Point{float(x), float(y)}
                              : Point{float(x) * float(stage->width()) / float(ww),
                                      float(y) * float(stage->height()) / float(wh)};
        };
        auto button = [](int b) { return b == SDL_BUTTON_RIGHT ? 2 : b == SDL_BUTTON_MIDDLE ? 1 : 0; };
        switch (e.type) {
            case SDL_QUIT:
                quit();
                break;
            case SDL_MOUSEMOTION:
                stage->pointerMove(at(e.motion.x, e.motion.y), p);
                break;
            case SDL_MOUSEBUTTONDOWN:
                stage->pointerDown(at(e.button.x, e.button.y), button(e.button.button), p);
                break;
            case SDL_MOUSEBUTTONUP:
                stage->pointerUp(at(e.button.x, e.button.y), button(e.button.button), p);
                break;
            case SDL_MOUSEWHEEL: {
                int x, y;
                SDL_GetMouseState(&x, &y);
                stage->pointerWheel(at(x, y), float(e.wheel.y), p);
                break;
            }
            case SDL_KEYDOWN:
            case SDL_KEYUP: {
                KeyEvent k;
                k.key = e.key.keysym.sym;
                k.shift = m & KMOD_SHIFT;
                k.ctrl = m & KMOD_CTRL;
                k.repeat = e.key.repeat;
                stage->key(e.type == SDL_KEYDOWN, k);
                break;
            }
            case SDL_TEXTINPUT:
                stage->text(e.text.text);
                break;
            case SDL_WINDOWEVENT:
                if (e.window.event == SDL_WINDOWEVENT_EXPOSED ||
                    e.window.event == SDL_WINDOWEVENT_SIZE_CHANGED) {
                    window_->surface = nullptr;
                    present({{0, 0, stage->width(), stage->height()}});
                }
                break;
        }
    }
}

void App::present(const std::vector<IRect>& changed) {
    if (!window_ || changed.empty()) return;
    const Bitmap& s = stage->screen();
    if (window_->r) {
        for (auto& r : changed) {
            SDL_Rect q{r.x0, r.y0, r.w(), r.h()};
            SDL_UpdateTexture(window_->t, &q, s.pixels() + r.y0 * s.stride() + r.x0, s.stride() * 4);
        }
        SDL_RenderClear(window_->r);
        SDL_RenderCopy(window_->r, window_->t, nullptr, nullptr);
        SDL_RenderPresent(window_->r);
        return;
    }
    SDL_Surface* w = SDL_GetWindowSurface(window_->w);
    if (!w) return;
    if (w->w != s.width() || w->h != s.height()) {  // another window size: one stretched copy
        SDL_Surface* from =
            SDL_CreateRGBSurfaceWithFormatFrom(const_cast<uint32_t*>(s.pixels()), s.width(), s.height(), 32,
                                               s.stride() * 4, SDL_PIXELFORMAT_XRGB8888);
        SDL_BlitScaled(from, nullptr, w, nullptr);
        SDL_FreeSurface(from);
        SDL_UpdateWindowSurface(window_->w);
        return;
    }
    std::vector<SDL_Rect> rects;
    for (auto& r : changed) {
        for (int y = r.y0; y < r.y1; ++y)
            std::memcpy(static_cast<char*>(w->pixels) + y * w->pitch + r.x0 * 4,
                        s.pixels() + y * s.stride() + r.x0, size_t(r.w()) * 4);
        rects.push_back({r.x0, r.y0, r.w(), r.h()});
    }
    SDL_UpdateWindowSurfaceRects(window_->w, rects.data(), int(rects.size()));
}

void App::step(float dt) {
    double t0 = now();
    moveClock(double(dt));
    input();
    deliverJobs();
    pollSockets();
    deliverSounds();
    stepTimers();
    stepTweens(dt);
    sweepScripts();
    frame.emit(dt);
    double t1 = now();
    auto& changed = stage->render();
    double t2 = now();
    present(changed);
    cost = {(t1 - t0) * 1e3, (t2 - t1) * 1e3, (now() - t2) * 1e3};
}

void App::run() {
    double last = now(), due = last;
    while (!quit_) {
        double t = now();
        step(float(std::min(0.25, t - last)));
        last = t;
        due = std::max(due + 1.0 / fps, now() - 0.1);
        double wait = due - now();
        if (wait > 0) SDL_Delay(Uint32(wait * 1000 + 0.5));
    }
}

}  // namespace platform
