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

// The room of large pictures stays for the next ones: getting it anew from the system costs more than drawing
// them. returnMemory() lets go of it. That reaches one heap only, and what jobs make is let go by the main
// thread: with a heap for each thread some 100 MB would stay after an hour. So it is settled before there are
// any others.
static void keepRoom() {
#ifdef M_TRIM_THRESHOLD
    ::mallopt(M_ARENA_MAX, 1);
    ::mallopt(M_TRIM_THRESHOLD, 64 << 20);
    ::mallopt(M_MMAP_THRESHOLD, 32 << 20);
#endif
}

App::App(const AppOptions& o) : stage(make<Stage>(o.width, o.height)) {
    current = this;
    keepRoom();
    startClock();
    setBandThreads(o.threads);
    Bitmap::finerOnes = o.height >= largeScreen;
    deactivated.add(this, [this] { away_ = true; });
    activated.add(this, [this] { away_ = false; });
}
App::~App() {
    stage->removeAll();
    delete window_;
    setBandThreads(1);
    current = nullptr;
}

std::string App::openWindow(const WindowOptions& o) {
    std::string why;
    if (!window_) window_ = Window::open(*this, o, why);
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
    Bitmap::finerOnes = std::max(device().screenHeight, stage->height()) >= largeScreen;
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
    // Frames stand on a grid in time, so that no error adds up. One that comes late stands for all that it
    // missed; only in a stall the game's clock stands still.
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
    if (!std::exchange(quit_, true)) exiting.emit();
}

}  // namespace platform
