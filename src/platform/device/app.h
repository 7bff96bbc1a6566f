// The program: window, clock, frame loop.
#pragma once
#include "platform/base/jobs.h"
#include "platform/draw/keys.h"
#include "platform/draw/stage.h"
#include "platform/motion/script.h"

namespace platform {

struct AppOptions {
    int width = 1280, height = 720, fps = 60;
    const char* title = "";
    int threads = 1;        // that draw
    bool headless = false;  // no window; only step() moves the clock
};

class App : public Object {
public:
    explicit App(const AppOptions& o = {});
    ~App() override;
    Ref<Stage> stage;
    Signal<float> frame;  // every frame, with the seconds since the last one
    int fps;
    void run();  // until quit()
    void quit() { quit_ = true; }
    // One frame: input, finished jobs and network, timers, tweens, frame listeners, drawing.
    void step(float seconds);
    struct Cost {
        double listeners = 0, draw = 0, present = 0;
    } cost;  // of the last frame, ms
private:
    void input();
    void present(const std::vector<IRect>&);
    bool quit_ = false;
    struct Window;
    Window* window_ = nullptr;
};
App& app();  // the running one

}  // namespace platform
