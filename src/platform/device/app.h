// The program: its stage, its frames, its window if it has one.
//
//     auto app = make<App>();
//     if (auto why = app->openWindow({.title = "Tamlings"}); !why.empty()) ...;
//     app->run();
//
// Without a window it is the same program: a test calls step() by hand.
#pragma once
#include "platform/base/jobs.h"
#include "platform/draw/keys.h"
#include "platform/draw/stage.h"
#include "platform/motion/script.h"

namespace platform {

struct AppOptions {
    int width = 1136, height = 640;  // of the stage
    int threads = 1;                 // that draw
};
struct WindowOptions {
    std::string title;
    Ref<const Bitmap> icon;
};

class Window;
class App : public Object {
public:
    explicit App(const AppOptions& options = {});
    ~App() override;
    const Ref<Stage> stage;

    // Returns why it could not be opened; nothing when all went well.
    [[nodiscard]] std::string openWindow(const WindowOptions& options);
    void setFullscreen(bool on);
    bool fullscreen() const;

    void run();                // until quit()
    void quit();               // says exiting, and ends after this frame
    int framesPerSecond = 30;  // 60 if the player likes; never the monitor's, since many things count frames
    Signal<float> frame;       // every frame, with the seconds since the last one

    // A whole frame: input, finished network and jobs, timers, tweens and scripts, frame listeners in the
    // order of their registration, drawing.
    void step(double seconds);

    Signal<> activated, deactivated;  // the window can be seen again; it cannot, so sounds should stop, too
    bool isAway() const { return away_; }  // out of sight now
    Signal<> exiting;

private:
    Window* window_ = nullptr;
    bool quit_ = false, away_ = false;
};
App& app();  // the running one

}  // namespace platform
