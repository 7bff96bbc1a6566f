#include "tamlings/ui/popups/Confirmation.h"
#include <algorithm>
#include <cmath>
#include "core/display/StageProxy.h"

namespace tamlings {

Confirmation::Confirmation(Markup message, Object* owner, Choice choice)
    : owner_(owner), choice_(std::move(choice)) {
    constexpr float width = 332;
    auto words = make<core::Text>("", 15, core::White);
    words->set(std::move(message));
    words->style.wrap = 300;
    words->maxHeight = std::max(100.f, core::StageProxy::height() - 120);  // the buttons stay within reach
    const float text = std::ceil(words->height()) + 6, height = text + 69;
    corner(-width / 2, -std::floor(height / 2) - 18);

    const auto button = [&](const std::string& label, float x, Fn<void()> f) {
        hang(make<UILabelButtonNew>(UILabelButtonNew::DARK_LIGHT_BLUE, 120, 40, label), width / 2 + x,
             height - 7)
            ->on(Click, this, [f] { f(); });
    };
    const bool two = !choice_.cancel.empty();
    button(choice_.confirm, two ? -127 : -60, [this] { confirm(); });
    if (two) button(choice_.cancel, 7, [this] { cancel(); });

    if (!choice_.title.empty()) tab("ButtonBGDarkGreen", 4, 170, choice_.title, 18);
    face->frame("ButtonBGDarkLightBlue3Corner", 0, 36, width, text + 33);
    face->frame("ContentBGDark3Corner", 7, 44, 318, text + 17);
    face->put(words, width / 2, 44 + (text + 17) / 2);
    if (choice_.cross) cross(318, 24);
}

void Confirmation::run(const Fn<void()>& f) {
    const Ref<Object> keep = owner_.lock();
    if (keep && f) f();
}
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
void Confirmation::cancel() {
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

}  // namespace tamlings
