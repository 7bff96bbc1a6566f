/*
 * Registers key handlers with QFKeyboard, sends key events through a Driver's stage and compares
 * the text that the handlers append to one string. The same round of five key events is repeated
 * while a text field has focus, while that field is disabled, while the keyboard is switched off
 * and after handlers were removed. The order matters, because each check builds on the state that
 * the one before it left.
 */
#include "core/input/QFKeyboard.h"
#include "driver.h"
#include "log.h"

using core::QFKeyboard;

TEST_CASE("keyboard: keys act only in their exact combination, and not during typing") {
    Driver d;
    auto owner = make<Listener>(), tool = make<Listener>();
    std::string heard;
    const auto note = [&](const char* what) { return [&heard, what] { heard += what; }; };
    QFKeyboard::init(d.stage);
    QFKeyboard::init(d.stage);  // a second call changes nothing
    QFKeyboard::enabled = true;
    QFKeyboard::onKeyPress("z", owner.get(), note("old"));
    QFKeyboard::onKeyPress("z", owner.get(), note("z "), {.help = "Sleep"});
    QFKeyboard::onKeyPress("z", owner.get(), note("Z "), {.shift = true, .help = "Wake"});
    QFKeyboard::onKeyPress("f12", tool.get(), note("console "), {.always = true});
    QFKeyboard::onKeyPress("tilde", tool.get(), note("console "), {.always = true});
    QFKeyboard::onKeyPress("f12", owner.get(), note("never "));
    QFKeyboard::onKeyPress("no such key", owner.get(), note("never "));
    auto field = d.stage.add(make<InputField>(100.f));

    const auto all = [&] {
        heard.clear();
        d.key('z');
        d.key('z', false, true);
        d.key('z', true, true);
        d.key(Key::F12);
        d.key('`');
        return heard;
    };
    CHECK(all() == "z Z console console ");
    field->focus();
    CHECK(all() == "console console ");
    field->enabled = false;
    CHECK(all() == "z Z console console ");
    QFKeyboard::enabled = false;
    CHECK(all() == "console console ");
    QFKeyboard::enabled = true;
    QFKeyboard::removeKeyPress("z");
    tool = nullptr;
    // Removing z leaves shift+z alone. With tool gone its handlers for f12 and tilde are gone too,
    // so owner's f12, which tool's had kept silent, is heard at last.
    CHECK(all() == "Z never ");

    const auto help = QFKeyboard::getAvailablePresses();
    REQUIRE(help.size() == 1);
    CHECK(help[0].key + ": " + help[0].desc == "shift+z: Wake");
    KeyEvent space;
    space.key = Key::Space;
    d.stage.key(true, space);
    CHECK(QFKeyboard::keyDown("space"));
    d.stage.key(false, space);
    CHECK(!QFKeyboard::keyDown("space"));
}
