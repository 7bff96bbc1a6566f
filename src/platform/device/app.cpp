#include "platform/device/app.h"
#include <algorithm>
#include <chrono>
#include <cmath>
#include <thread>
#include "platform/base/clock.h"
#include "platform/device/window.h"
#include "platform/draw/render.h"
#include "platform/motion/timer.h"
#include "platform/net/http.h"
#include "platform/net/socket.h"
#include "platform/sound/sound.h"

namespace platform {

static App* current = nullptr;
App& app() { return *current; }

App::App(const AppOptions& o) : stage(make<Stage>(o.width, o.height)) {
    current = this;
    startClock();
    setBandThreads(o.threads);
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
    deliverJobs();
    pollSockets();
    sweepHttp();
    deliverSounds();
    stepTimers();
    stepTweens();
    frame.emit(float(seconds));
    if (!window_ || window_->visible()) {
        const auto& changed = stage->render();
        if (window_) window_->show(changed);
    }
}

void App::run() {
    using namespace std::chrono;
    const Ref<App> self(this);
    const auto now = [] { return duration<double>(steady_clock::now().time_since_epoch()).count(); };
    // Frames stand on a grid in time, so that no error adds up. One that comes late stands for those it
    // missed.
    for (double last = now(); !quit_;) {
        const double grid = 1. / std::clamp(framesPerSecond, 1, 120);
        std::this_thread::sleep_for(duration<double>(last + grid - now()));
        const double missed = std::max(1., std::floor((now() - last) / grid + 1e-3));
        const double longest =
            std::max(1., std::floor(0.25 / grid));  // the game stands still in a longer stall
        last = missed > longest ? now() : last + missed * grid;
        step(std::min(missed, longest) * grid);
    }
}
void App::quit() {
    if (!std::exchange(quit_, true)) exiting.emit();
}

}  // namespace platform
