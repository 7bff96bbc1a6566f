// The program: window, frame loop, its coming and going.
#pragma once
#include "platform/base/jobs.h"
#include "platform/draw/keys.h"
#include "platform/draw/stage.h"
#include "platform/motion/script.h"

namespace platform {

struct AppOptions {
    int width = 1136, height = 640;
    const char* title = "";
    int threads = 1;        // that draw
    bool headless = false;  // no window; only step() moves the clock
};

class App : public Object {
public:
    explicit App(const AppOptions& o = {});
    ~App() override;
    Ref<Stage> stage;       // always as large as the window
    Signal<float> frame;    // every frame, with the seconds since the last one
    int framesPerSecond = 30;  // never the monitor's: many things count frames
    bool failed() const { return failed_; }  // no window could be opened; the log says why

    void run();  // until quit()
    void quit();
    // One whole frame: input, finished network and jobs, timers, tweens and scripts, frame listeners, drawing.
    void step(float seconds);

    Signal<> activated, deactivated, exiting;
    void setFullscreen(bool on);
    bool fullscreen() const;

    struct Cost {
        double listeners = 0, draw = 0, present = 0;
    } cost;  // of the last frame, ms

private:
    void input();
    void present(const std::vector<IRect>& changed);
    bool quit_ = false, failed_ = false, hand_ = false;
    struct Window;
    Window* window_ = nullptr;
};
App& app();  // the running one

}  // namespace platform
