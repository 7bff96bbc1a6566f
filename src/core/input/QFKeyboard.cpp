/*
 * Keeps one list of shortcuts and one of held keys for the whole program, both fed by the key
 * events of the stage given to init(). A key press runs at most one action: bindings marked
 * `always` are tried first, the others only while shortcuts are enabled and no text is being
 * typed. Bindings whose owner is gone are passed over, and cleared away at the next registration.
 */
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
    Fn<void()> action;
    bool is(int other, bool shift, bool ctrl) const {
        // Modifiers must match exactly: a binding for plain "f5" stays silent while shift is down.
        return key == other && how.shift == shift && how.ctrl == ctrl;
    }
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
    for (auto& known : names)
        if (known.name == name) return known.key;
    // 0 stands for an unknown name. Single characters are taken only in lower case: "a" gives 97,
    // but "A" and "1" give 0.
    return name.size() == 1 && (name[0] == '`' || (name[0] >= 'a' && name[0] <= 'z')) ? name[0] : 0;
}

void pressed(const KeyEvent& event) {
    // A second KeyDown without a KeyUp between them adds nothing here, but it does run the action
    // again.
    if (std::find(held.begin(), held.end(), event.key) == held.end()) held.push_back(event.key);
    const bool game = QFKeyboard::enabled && !typing(*stage.get());
    // Two passes, so that an `always` binding wins over an ordinary one for the same keys,
    // whichever was registered first. The owner is held by a Ref while its action runs.
    for (const bool always : {true, false})
        for (const Binding& binding : bindings)
            if (binding.is(event.key, event.shift, event.ctrl) && binding.how.always == always &&
                (always || game))
                if (const Ref<Object> keep = binding.owner.lock()) return binding.action();
}

}  // namespace

void QFKeyboard::init(Stage& here) {
    // A repeated call for the same stage must not add the listeners again or forget the held keys.
    if (stage.get() == &here) return;
    stage = &here;
    held.clear();
    here.on(KeyDown, &here, [](KeyEvent& event) { pressed(event); });
    here.on(KeyUp, &here, [](KeyEvent& event) { std::erase(held, event.key); });
}

void QFKeyboard::onKeyPress(std::string_view name, Object* owner, Fn<void()> action, KeyPress how) {
    const int key = keyOf(name);
    if (!key) return Console::logError("There is no key called " + std::string(name));
    // `always` is part of the comparison, so an ordinary binding and an `always` one for the same
    // keys can exist side by side.
    std::erase_if(bindings, [&](const Binding& binding) {
        return !binding.owner || (binding.is(key, how.shift, how.ctrl) && binding.how.always == how.always);
    });
    bindings.push_back({std::string(name), key, std::move(how), owner, std::move(action)});
}
void QFKeyboard::removeKeyPress(std::string_view name, bool shift, bool ctrl) {
    // Takes away both kinds, whoever owns them. An unknown name gives 0, which no binding has, so
    // nothing is removed.
    std::erase_if(bindings, [&](const Binding& binding) { return binding.is(keyOf(name), shift, ctrl); });
}

bool QFKeyboard::keyDown(std::string_view name) {
    return std::find(held.begin(), held.end(), keyOf(name)) != held.end();
}
void QFKeyboard::resetKeyboardState() { held.clear(); }
std::vector<QFKeyboard::Help> QFKeyboard::getAvailablePresses() {
    std::vector<Help> all;
    for (const Binding& binding : bindings) {
        if (!binding.owner || binding.how.help.empty()) continue;
        const std::string ctrl = binding.how.ctrl ? "ctrl+" : "", shift = binding.how.shift ? "shift+" : "";
        all.push_back({ctrl + shift + binding.name, binding.how.help});
    }
    return all;
}

}  // namespace core
