// Plays the real program without a window, on a clock moved by hand:
//
//     Driver d;
//     openTheGame();
//     d.click("Okay");
//     d.type("Anna");
//     d.until([&] { return d.shows("Welcome, Anna"); });
//     d.shot("welcome");
//
// The same test sees the same dice, times and pictures every time. A wait that takes too long gives up: the
// test fails at that line, with what can be read on the stage, and a picture of it.
#pragma once
#include <source_location>
#include <string>
#include <string_view>
#include "platform/device/app.h"

class Driver {
public:
    explicit Driver(int width = 1136, int height = 640);
    ~Driver();
    const platform::Ref<platform::App> app;
    platform::Stage& stage;

    // Time. Frames pass as fast as the machine can draw them. A Sandbox shares the clock, which stops until
    // all requests are answered and all jobs are done, so that a busy machine plays the same game, only more
    // slowly. Other servers answer in real time, which only until() gives them.
    void step(double seconds);  // one frame
    void run(double seconds);
    using Line = std::source_location;  // of the test's source
    bool until(const platform::Fn<bool()>& condition, double patience = 20, Line line = Line::current());

    // Finds the topmost visible object by its name or text.
    platform::DisplayObject* find(std::string_view what);
    bool shows(std::string_view what) { return find(what); }
    static platform::Point middle(const platform::DisplayObject& part);  // on the stage
    static bool within(const platform::DisplayObject* part, const platform::DisplayObject* outer);

    // The player's actions. Clicks wait until the pointer can reach their target.
    void click(std::string_view what, Line line = Line::current());
    void click(platform::Point at);
    void drag(platform::Point from, platform::Point to);
    void move(platform::Point at);
    void type(std::string_view text);
    void key(int key, bool ctrl = false, bool shift = false);

    std::string shot(std::string_view name);  // returns the path of the file, in build/shots

private:
    bool wait(const platform::Fn<bool()>& condition, double patience, const std::string& what, Line line);
};

// The first visible object of a class.
template <class T>
T* first(platform::DisplayObject& in) {
    if (!in.visible || in.alpha <= 0) return nullptr;
    if (auto* found = dynamic_cast<T*>(&in)) return found;
    if (auto* all = dynamic_cast<platform::Container*>(&in))
        for (auto& child : all->children())
            if (T* found = first<T>(*child)) return found;
    return nullptr;
}
