// The developer's window on the log. F12, F6 and ` open and close it; Tab completes a command, a second one
// lists them all, Up brings back the last line.
//   ConsoleWindow::attachCommand("go", this, [this](auto& words) { walk(words); }, "x y: walks there");
#pragma once
#include "core/core.h"

namespace core {

class ConsoleWindow : public Container {
public:
    ConsoleWindow();  // hidden; belongs onto the AlwaysOnTopLayer
    static void toggle();
    static void enableSelectable();  // for developers: text can be marked, and is copied then

    // `run` gets the words that were typed after the name. A command replaces an older one of the same name.
    using Words = std::vector<std::string>;
    static void attachCommand(std::string name, Object* owner, Fn<void(const Words&)> run,
                              std::string description = {}, bool closes = false);

private:
    void open(bool yes);
    void place();
    void redraw();
    void run();
    void complete();
    void help();
    void keyUp(int key);
    int buffer_ = 0;
    int lastKey_ = 0;
    std::string lastLine_;
    const Ref<Box> ground_;
    const Ref<HtmlView> view_;
    const Ref<InputField> input_;
    std::vector<Ref<Container>> buttons_;  // from the right
};

}  // namespace core
