/*
 * Types into the console window as a developer would and checks the output, the input field and
 * the clipboard. Developer opens the window and remembers how much of the output has been read, so
 * enter() returns only what its own line has added. The console's buffers are static and outlast a
 * test, which is why they are emptied before the window is made.
 */
#include "core/console/Console.h"
#include "core/console/ConsoleWindow.h"
#include "core/console/Stats.h"
#include "core/display/StageProxy.h"
#include "core/input/QFKeyboard.h"
#include "driver.h"
#include "test.h"

using namespace core;

namespace {

struct Developer : Driver {
    Ref<ConsoleWindow> window;
    HtmlView* view = nullptr;
    InputField* input = nullptr;
    Developer() {
        StageProxy::init(stage);
        QFKeyboard::init(stage);
        for (auto& b : Console::htmlBuffers) b.clear();
        window = stage.add(make<ConsoleWindow>());
        // The two parts are found by their type; if there were several of a type, the last would
        // be taken.
        for (auto& c : window->children()) {
            if (auto* v = dynamic_cast<HtmlView*>(c.get())) view = v;
            if (auto* i = dynamic_cast<InputField*>(c.get())) input = i;
        }
        key(Key::F12);
    }
    std::string shown() {  // the new output
        const std::string all = view->text();
        // The output can become shorter, as after "clear". With 100 characters read and 40 left,
        // this gives nothing, and the next call goes on from 40.
        const std::string fresh = all.substr(std::min(seen_, all.size()));
        seen_ = all.size();
        return fresh;
    }
    std::string enter(std::string_view line) {
        type(line);
        key(Key::Enter);
        return shown();
    }

private:
    size_t seen_ = 0;
};

}  // namespace

TEST_CASE("console-window: runs typed commands") {
    Developer d;
    std::vector<ConsoleWindow::Words> calls;
    const Ref<Container> other = make<Container>();
    // Takes the focus away, and yet the lines entered afterwards must arrive in the input field.
    const auto note = [&](auto& words) {
        calls.push_back(words);
        d.stage.focus(nullptr);
    };
    // The second command of the same name replaces this one, which would fail the test if it ran.
    ConsoleWindow::attachCommand("Go", other.get(), [] { FAIL("replaced"); });
    ConsoleWindow::attachCommand("Go", other.get(), note);
    // The last argument makes the difference to "Go": the window hides after the command.
    ConsoleWindow::attachCommand("leave", other.get(), note, "", true);
    CHECK(d.enter("  Go   5 ").find("~Go   5") != std::string::npos);
    CHECK(d.enter("go 1").find("~go 1") != std::string::npos);  // no command has this name
    CHECK(d.enter("<b>bold</b>").find("~<b>bold</b>") != std::string::npos);
    CHECK(d.enter("Go").find("~Go") != std::string::npos);
    // Only the two lines with "Go" made a call. The outer spaces are dropped, but the three inner
    // ones leave two empty words before the 5.
    CHECK(calls == std::vector<ConsoleWindow::Words>{{"", "", "5"}, {}});
    d.key(Key::Up);
    CHECK(d.input->text() == "Go");
    d.input->setText("");

    CHECK(d.window->visible);
    d.enter("leave");
    CHECK(!d.window->visible);
    CHECK(!typing(d.stage));  // a hidden field has no focus
    Console::log("meanwhile");
    d.key('`');
    d.type("`");  // the letter of the same key
    CHECK(d.input->text().empty());
    CHECK(d.shown().find("meanwhile") != std::string::npos);
}

TEST_CASE("console-window: completes and lists commands, and copies") {
    Developer d;
    d.type("he");
    d.key(Key::Tab);
    CHECK(d.input->text() == "help ");
    CHECK(d.shown() == "help             |  Shows this help (also, double-tab)");
    // A second Tab in a row lists all commands, in alphabetical order.
    d.key(Key::Tab);
    const std::string all = d.shown();
    CHECK(all.find("COMMANDS:\nclear ") != std::string::npos);
    CHECK(all.find("\nhelp ") < all.find("\nn "));
    // Fills the view beyond its height, so that PGUP can leave the end; the output of Tab must
    // then scroll back to it.
    for (int i = 0; i < 60; ++i) Console::log("a line");
    d.click("PGUP");
    d.key(Key::Tab);
    CHECK(d.view->scroll.y + d.view->scroll.h == d.view->contentHeight());
    d.input->setText("ne");
    d.key(Key::Backspace);
    d.key(Key::Tab);
    // Two commands begin with this letter, so Tab must not choose between them.
    CHECK(d.input->text() == "n");  // or "next"
    d.input->setText("");

    Console::log3(Console::BUFFER_MESSAGES, "a message");
    CHECK(d.view->text().find("a message") == std::string::npos);
    // The view shows one buffer at a time, and "next" switches it; lines for another buffer wait
    // there unseen.
    d.enter("next");
    CHECK(d.view->text() == "a message");
    Console::log("not shown now");
    CHECK(d.view->text() == "a message");
    d.click("Copy to Clipboard");
    CHECK(d.stage.readClipboard() == "a message");
    d.enter("clear");
    CHECK(d.view->text().empty());
    // The note about copying went to another buffer, so clearing the messages has not removed it.
    d.enter("n");
    CHECK(d.view->text().find("OUTPUT COPIED TO THE CLIPBOARD") != std::string::npos);
    d.click("Close");
    CHECK(!d.window->visible);
}

TEST_CASE("console-window: a click on the frame rate changes it, within limits") {
    Driver d;
    auto stats = d.stage.add(make<Stats>());
    d.run(2.1);
    CHECK(d.shows("FPS: 30 / 30"));
    d.click(Point{20, 10});
    CHECK(d.app->framesPerSecond == 31);
    d.app->framesPerSecond = 2;
    // Clicks higher up raise the rate by one, and these lower it. Four of them from 2 stop at 1,
    // and the upper end is 120.
    for (int i = 0; i < 4; ++i) d.click(Point{20, 80});
    CHECK(d.app->framesPerSecond == 1);
    d.app->framesPerSecond = 120;
    d.click(Point{20, 10});
    CHECK(d.app->framesPerSecond == 120);
}
