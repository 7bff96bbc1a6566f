/*
 * Shows a message with one or two buttons and runs the callback that belongs to the choice.
 * Normally a click just records the choice and closes the window, and onClosed() runs the
 * callback. The sticky kind records or runs a confirmation without closing.
 */
#include "tamlings/ui/popups/Confirmation.h"
#include <algorithm>
#include <cmath>
#include "core/console/Console.h"
#include "core/display/StageProxy.h"

namespace tamlings {

constexpr float wide = 332;

static Ref<core::Text> wordsOf(Markup message) {
    auto words = make<core::Text>("", 15, White);
    words->set(std::move(message));
    words->style.wrap = 300;
    words->maxHeight = std::max(100.f, core::StageProxy::height() - 120);  // keeps the buttons on the screen
    return words;
}
// The rest of the window takes 75, so a text 40.2 high gives 41 + 75 = 116.
static float heightOf(core::Text& words) { return std::ceil(words.height()) + 75; }

// The text is made first and handed on, because the base class needs a height that depends on it.
Confirmation::Confirmation(Markup message, Object* owner, Choice choice)
    : Confirmation(wordsOf(std::move(message)), owner, std::move(choice)) {}
Confirmation::Confirmation(const Ref<core::Text>& words, Object* owner, Choice choice)
    : ScreenWindow(choice.title, wide, heightOf(*words),
                   {.letters = 18, .tabWidth = 170, .tabLeft = 4, .top = 36}),
      owner_(owner),
      choice_(std::move(choice)) {
    const float high = heightOf(*words);
    home.y -= 18;  // room for the buttons at its lower edge

    const auto button = [&](const std::string& label, float x, Fn<void()> f) {
        hang(make<UILabelButtonNew>(UILabelButtonNew::DARK_LIGHT_BLUE, 120, 40, label), wide / 2 + x,
             high - 7)
            ->on(Click, this, [f] { f(); });
    };
    // Two buttons of 120 start at 39 and 173, which leaves 39 on both sides; a single one starts
    // at 106, in the middle.
    const bool two = !choice_.cancel.empty();
    button(choice_.confirm, two ? -127 : -60, [this] { confirm(); });
    if (two) button(choice_.cancel, 7, [this] { leave(); });

    frame("ContentBGDark3Corner", 7, 44, wide - 14, high - 52);
    put(words, wide / 2, 44 + (high - 52) / 2);
    cross->visible = choice_.cross;
}

// `keep` holds the owner during the call, so the callback cannot destroy it halfway. If the owner
// is gone or f is empty, nothing happens.
void Confirmation::run(const Fn<void()>& f) {
    const Ref<Object> keep = owner_.lock();
    if (keep && f) f();
}
// With `instant`, confirmed_ stays false, so onClosed() does not run the callback a second time.
void Confirmation::press() {
    if (choice_.instant)
        run(choice_.confirmed);
    else
        confirmed_ = true;
}
void Confirmation::confirm() {
    press();
    close();
}
void Confirmation::leave() {
    canceled_ = true;
    close();
}
void Confirmation::onClosed() {
    if (confirmed_)
        run(choice_.confirmed);
    else if (canceled_)
        run(choice_.canceled);
    PopupWindow::onClosed();
}

static void tellClick() { core::Console::logTrace("onCloseClickEvent " + std::string(Click.name)); }
void StickyConfirmation::confirm() {
    tellClick();
    press();
}
void StickyConfirmation::leave() {
    tellClick();
    Confirmation::leave();
}

}  // namespace tamlings
