// Keyboard shortcuts that work everywhere in the game:
//   QFKeyboard::onKeyPress("f12", this, [this] { toggle(); }, {.always = true, .help = "Console"});
// Names: the letters, "up" "down" "left" "right" "space" "enter" "tab" "delete" "backspace" "f5" "f6" "f12",
// "`" also called "~" or "tilde", "add" and "subtract", and on the number pad "+" and "-".
#pragma once
#include "core/core.h"

namespace core {

struct KeyPress {
    bool always = false;               // also while a text is being typed, and while the keyboard is off
    bool shift = false, ctrl = false;  // exactly these
    std::string help;
};

class QFKeyboard {
public:
    static void init(Stage& stage);
    // Takes the place of an earlier one for the same keys. Ends with its owner.
    static void onKeyPress(std::string_view key, Object* owner, Fn<void()> action, KeyPress how = {});
    static void removeKeyPress(std::string_view key, bool shift = false, bool ctrl = false);
    static inline bool enabled = true;

    static bool keyDown(std::string_view key);  // held now
    static void resetKeyboardState();           // forgets what is held
    struct Help {
        std::string key, desc;
    };
    static std::vector<Help> getAvailablePresses();
};

}  // namespace core
