#include "platform/device/app.h"
#include <algorithm>
#include <chrono>
#include <cmath>
#include <malloc.h>
#include <thread>
#include "platform/base/clock.h"
#include "platform/device/device.h"
#include "platform/device/window.h"
#include "platform/draw/render.h"
#include "platform/motion/timer.h"
#include "platform/net/socket.h"
#include "platform/sound/sound.h"

namespace platform {

static App* current = nullptr;
static constexpr int largeScreen = 900;  // pixels high: the game is shown enlarged there
App& app() { return *current; }

// Freed memory of large pictures stays with the program for the next ones, until returnMemory(): to get it
// anew from the system would take longer than to draw them. There is one heap for all threads, since
// returnMemory() reaches only that one; with a heap for each thread some 100 MB would stay after an hour.
// Must be called before any other thread begins.
static void keepFreedMemory() {
#ifdef M_TRIM_THRESHOLD
    ::mallopt(M_ARENA_MAX, 1);
    ::mallopt(M_TRIM_THRESHOLD, 64 << 20);
    ::mallopt(M_MMAP_THRESHOLD, 32 << 20);
#endif
}

App::App(const AppOptions& options) : stage(make<Stage>(options.width, options.height)) {
    current = this;
    keepFreedMemory();
    startClock();
    setBandThreads(options.threads);
    Bitmap::useFiner = options.height >= largeScreen;
    deactivated.add(this, [this] { away_ = true; });
    activated.add(this, [this] { away_ = false; });
}
App::~App() {
    stage->removeAll();
    delete window_;
    setBandThreads(1);
    current = nullptr;
}

std::string App::openWindow(const WindowOptions& options) {
    std::string why;
    if (!window_) window_ = Window::open(*this, options, why);
    return why;
}
void App::setFullscreen(bool on) {
    if (window_) window_->setFullscreen(on);
}
bool App::fullscreen() const { return window_ && window_->fullscreen(); }

void App::step(double seconds) {
    const Ref<App> self(this);
    moveClock(seconds);
    if (window_) window_->input();
    Bitmap::useFiner = std::max(device().screenHeight, stage->height()) >= largeScreen;
    deliverJobs();
    pollSockets();
    deliverSounds();
    stepTimers();
    stepTweens();
    frame.emit(float(seconds));
    if (!window_ || window_->visible()) {
        stage->updateHover();
        const auto& changed = stage->render();
        if (window_) window_->show(changed);
    }
}

void App::run() {
    using namespace std::chrono;
    const Ref<App> self(this);
    const auto now = [] { return duration<double>(steady_clock::now().time_since_epoch()).count(); };
    const auto length = [&] { return 1. / std::clamp(framesPerSecond, 1, 120); };
    // Frames are due on a grid in time, so that no error adds up. A late frame moves the clock by all that it
    // has missed, but after a stall by a quarter of a second at most.
    double last = now() - length();
    while (!quit_) {
        const double grid = length();
        std::this_thread::sleep_for(duration<double>(last + grid - now()));
        const double due = std::max(1., std::floor((now() - last) / grid + 1e-3));
        const double most = std::max(1., std::floor(0.25 / grid));
        last = due > most ? now() : last + due * grid;
        step(std::min(due, most) * grid);
    }
}
void App::quit() {
    if (quit_) return;
    quit_ = true;
    exiting.emit();
}

}  // namespace platform
