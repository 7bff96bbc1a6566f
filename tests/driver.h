// Plays the program without a window, on a clock moved by hand:
//   Driver d;                       // an App, and what the test puts on d.stage
//   d.click("Okay");
//   d.until([&] { return d.shows("Welcome"); });
//   d.shot("welcome");              // /tmp/shots/welcome.png
#pragma once
#include <string>
#include <string_view>
#include "platform/device/app.h"

class Driver {
public:
    explicit Driver(int width = 1136, int height = 640);
    platform::Ref<platform::App> app;
    platform::Stage& stage;

    void run(float seconds);  // of game time, as frames
    // Frames until it holds. Real network and jobs get the time they need, up to this many real seconds.
    bool until(const platform::Fn<bool()>& condition, double patience = 10);

    // By name or by the text that is to be read on it; only what is visible.
    platform::DisplayObject* find(std::string_view what);
    bool shows(std::string_view what) { return find(what); }
    void click(std::string_view what);  // waits for it
    void click(platform::Point at);
    void drag(platform::Point from, platform::Point to);
    void move(platform::Point at);
    void type(std::string_view text);
    void key(int key, bool ctrl = false, bool shift = false);

    void shot(std::string_view name);

private:
    void fail(const std::string& why);
};
