#include "core/console/ConsoleWindow.h"
#include <map>
#include "core/console/Console.h"
#include "core/display/StageProxy.h"
#include "core/input/QFKeyboard.h"
#include "core/ui/buttons/UITextButton.h"
#include "platform/text/letters.h"

namespace core {
namespace {

constexpr Color ink = 0xffbbbbbb;
const TextStyle typed{.size = 16, .color = ink, .font = Font::Mono};
constexpr const char* looks = R"(
.error { color: #eb3838 }
.fixed { color: #dddddd; font-weight: bold }
.strong { color: #dddddd; font-weight: bold }
.yellow { color: #ebeb38 }
.green { color: #38eb38 }
.light-blue { color: #38ebeb }
.orange { color: #eba338 }
.input { color: #c738eb }
.white { color: #ffffff }
.cyan { color: #00ffff }
.magenta { color: #ff00ff })";

struct Command {
    Weak<Object> owner;
    Fn<void(const ConsoleWindow::Words&)> run;
    std::string description;
    bool closes;
};
std::map<std::string, Command> commands;  // by name
Weak<ConsoleWindow> window;

void list(int buffer, const std::string& name, const Command& command) {
    std::string column = name.substr(0, 16);
    column.resize(16, ' ');
    Console::log3(buffer, "<span class=\"white\">" + escapeHtml(column) +
                              "</span> | <span class=\"light-blue\"> " + escapeHtml(command.description) +
                              "</span>");
}

}  // namespace

void ConsoleWindow::attachCommand(std::string name, Object* owner, Fn<void(const Words&)> run,
                                  std::string description, bool closes) {
    commands[std::move(name)] = {owner, std::move(run), std::move(description), closes};
}
void ConsoleWindow::toggle() {
    if (const Ref<ConsoleWindow> one = window.lock()) one->open(!one->visible);
}
void ConsoleWindow::enableSelectable() {
    if (window) window.get()->view_->selectable = true;
}

ConsoleWindow::ConsoleWindow()
    : ground_(add(make<Box>(0.f, 0.f, Color(0xff000000)))),
      view_(add(make<HtmlView>(0.f, 0.f, TextStyle{.size = 14, .color = ink, .font = Font::Mono}))),
      input_(add(make<InputField>(0.f, typed, TextLayout("", typed).height() + 5))) {
    window = this;
    visible = false;
    alpha = 0.8f;
    view_->styles = StyleSheet(looks);
    view_->selectable = false;
    view_->blockLimit = Console::BUFFER_MAX_LENGTH;
    view_->on(Press, this, [this] {
        stage()->on(Release, this, [this](PointerEvent& event) {
            event.current->off(Release, this);
            if (const std::string marked = view_->selectedText(); !marked.empty())
                stage()->writeClipboard(marked);
        });
    });
    input_->background = 0xff000000;
    input_->border = 0xff444444;
    input_->allowed = "^`";  // all but the key that closes the window
    input_->on(KeyUp, this, [this](KeyEvent& event) { keyUp(event.key); });

    const auto button = [this](const char* text, Fn<void()> action) {
        auto added = add(make<UITextButton>(text, TextStyle{.size = 20, .color = 0xffeeeeee}, 0xffffff00));
        added->on(Click, this, [this, action] {
            action();
            if (visible) input_->focus();
        });
        buttons_.push_back(added);
    };
    button("Close", toggle);
    button("Copy to Clipboard", [this] {
        stage()->writeClipboard(view_->text());
        Console::log("OUTPUT COPIED TO THE CLIPBOARD");
    });
    button("PGUP", [this] { view_->scrollLines(-50); });

    attachCommand(
        "help", this, [this] { help(); }, "Shows this help (also, double-tab)");
    attachCommand(
        "clear", this,
        [this] {
            Console::htmlBuffers[buffer_].clear();
            redraw();
        },
        "Clears the active console buffer");
    const auto rotate = [this] {
        buffer_ = 1 - buffer_;
        redraw();
    };
    attachCommand("next", this, rotate, "Rotate buffers");
    attachCommand("n", this, rotate, "Rotate buffers");
    for (const char* key : {"`", "f6", "f12"}) QFKeyboard::onKeyPress(key, this, toggle, {.always = true});

    StageProxy::resized.add(this, [this] { place(); });
    place();
    Console::attach(this, [this](int buffer, const std::string& line) {
        if (visible && buffer == buffer_) view_->append(line);
    });
}

void ConsoleWindow::open(bool yes) {
    visible = yes;
    if (yes) redraw();
    if (yes && stage()) input_->focus();
    if (!yes && input_->focused()) stage()->focus(nullptr);
}
void ConsoleWindow::redraw() {
    std::string all;
    for (const std::string& line : Console::htmlBuffers[buffer_]) all += line;
    view_->setHtml(all);
    view_->scrollToEnd();
}
void ConsoleWindow::place() {
    const float width = StageProxy::width() * StageProxy::scale();
    const float height = StageProxy::height() * StageProxy::scale();
    ground_->w = width;
    ground_->h = height;
    input_->x = 20;
    input_->y = 10;
    input_->resize(width - 35);
    view_->x = 10;
    view_->y = input_->height() + 15;
    float x = width - 8;
    for (auto& button : buttons_) {
        x -= button->width();
        button->x = x;
        button->y = height - 6 - button->height();
        x -= 10;
    }
    view_->resize(width - 20, buttons_[0]->y - view_->y - 4);
}

// ---- the input line ----------------------------------------------------------------------------

void ConsoleWindow::keyUp(int key) {
    const int before = lastKey_;
    lastKey_ = key;
    if (key == Key::Tab || key == Key::Enter) view_->scrollToEnd();  // there the answer appears
    if (key == Key::Tab && before == Key::Tab)
        help();
    else if (key == Key::Tab)
        complete();
    else if (key == Key::Enter)
        run();
    else if (key == Key::Up)
        input_->setText(lastLine_);
}
void ConsoleWindow::run() {
    const std::string line(trimmed(input_->text()));
    lastLine_ = line;
    input_->setText("");
    Console::log2(Console::STYLE_INPUT, "~" + escapeHtml(line));

    Words words(1);
    for (const char letter : line)
        if (letter == ' ')
            words.emplace_back();
        else
            words.back() += letter;
    const auto found = commands.find(words[0]);
    if (found == commands.end()) return;
    const Command command = found->second;  // a copy, since it may attach others
    words.erase(words.begin());
    if (const Ref<Object> keep = command.owner.lock()) command.run(words);
    if (command.closes) open(false);
    if (visible) input_->focus();  // what waits for an answer has taken the keyboard
}
void ConsoleWindow::complete() {
    const std::string begun = input_->text();
    std::vector<std::string> fitting;
    for (auto& [name, command] : commands)
        if (command.owner && name.starts_with(begun)) {
            fitting.push_back(name);
            list(buffer_, name, command);
        }
    if (fitting.size() == 1) input_->setText(fitting[0] + " ");
}
void ConsoleWindow::help() {
    Console::log3(buffer_, "<br>");
    Console::log3(buffer_, "<span class='light-blue'>COMMANDS:</span>");
    for (auto& [name, command] : commands)
        if (command.owner) list(buffer_, name, command);
    Console::log3(buffer_, "<br>");
}

}  // namespace core
