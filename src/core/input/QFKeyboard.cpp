#include "core/input/QFKeyboard.h"
#include <algorithm>
#include "core/console/Console.h"

namespace core {
namespace {

struct Binding {
    std::string name;
    int key;
    KeyPress how;
    Weak<Object> owner;
    Fn<void()> f;
    bool is(int k, bool shift, bool ctrl) const { return key == k && how.shift == shift && how.ctrl == ctrl; }
};
std::vector<Binding> bindings;
std::vector<int> held;
Weak<Stage> stage;

int keyOf(std::string_view name) {
    static constexpr struct {
        std::string_view name;
        int key;
    } names[] = {{"~", '`'},
                 {"tilde", '`'},
                 {"up", Key::Up},
                 {"down", Key::Down},
                 {"left", Key::Left},
                 {"right", Key::Right},
                 {"space", Key::Space},
                 {"f5", Key::F5},
                 {"f6", Key::F6},
                 {"f12", Key::F12},
                 {"+", Key::PadPlus},
                 {"-", Key::PadMinus},
                 {"delete", Key::Delete},
                 {"backspace", Key::Backspace},
                 {"enter", Key::Enter},
                 {"tab", Key::Tab},
                 {"add", '='},
                 {"subtract", '-'}};
    for (auto& n : names)
        if (n.name == name) return n.key;
    return name.size() == 1 && (name[0] == '`' || (name[0] >= 'a' && name[0] <= 'z')) ? name[0] : 0;
}

void pressed(const KeyEvent& e) {
    if (std::find(held.begin(), held.end(), e.key) == held.end()) held.push_back(e.key);
    const bool game = QFKeyboard::enabled && !typing(*stage.get());
    for (const bool always : {true, false})
        for (const Binding& b : bindings)
            if (b.is(e.key, e.shift, e.ctrl) && b.how.always == always && (always || game))
                if (const Ref<Object> keep = b.owner.lock()) return b.f();
}

}  // namespace

void QFKeyboard::init(Stage& s) {
    if (stage.get() == &s) return;
    stage = &s;
    held.clear();
    s.on(KeyDown, &s, [](KeyEvent& e) { pressed(e); });
    s.on(KeyUp, &s, [](KeyEvent& e) { std::erase(held, e.key); });
}

void QFKeyboard::onKeyPress(std::string_view name, Object* owner, Fn<void()> f, KeyPress how) {
    const int key = keyOf(name);
    if (!key) return Console::logError("There is no key called " + std::string(name));
    std::erase_if(bindings, [&](const Binding& b) {
        return !b.owner || (b.is(key, how.shift, how.ctrl) && b.how.always == how.always);
    });
    bindings.push_back({std::string(name), key, std::move(how), owner, std::move(f)});
}
void QFKeyboard::removeKeyPress(std::string_view name, bool shift, bool ctrl) {
    std::erase_if(bindings, [&](const Binding& b) { return b.is(keyOf(name), shift, ctrl); });
}

bool QFKeyboard::keyDown(std::string_view name) {
    return std::find(held.begin(), held.end(), keyOf(name)) != held.end();
}
void QFKeyboard::resetKeyboardState() { held.clear(); }
std::vector<QFKeyboard::Help> QFKeyboard::getAvailablePresses() {
    std::vector<Help> all;
    for (const Binding& b : bindings)
        if (b.owner && !b.how.help.empty())
            all.push_back({(b.how.ctrl ? "ctrl+" : "") + std::string(b.how.shift ? "shift+" : "") + b.name,
                           b.how.help});
    return all;
}

}  // namespace core
