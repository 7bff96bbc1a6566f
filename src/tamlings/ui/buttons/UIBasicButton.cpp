#include "tamlings/ui/buttons/UIBasicButton.h"
#include <algorithm>

namespace tamlings {

void UIBasicButton::look(State state) {
    UIBitmapButton::look(state);
    const bool hovered = state == State::Over || state == State::Down;
    body->filters.clear();
    if (hovered && hover == Hover::Glow) body->filters = {Filter::glow(0xffffffff, 5, 10)};
    body->color =
        hovered && hover == Hover::Highlight ? ColorTransform{1, 1, 1, 1, 40, 40, 40} : ColorTransform{};
    face->x = face->y = state == State::Down ? pressShift : 0;
}

UIToggleButton::UIToggleButton()
    : onState(face->add(make<core::Panel>())), offState(face->add(make<core::Panel>())) {
    hitArea = body;  // a press may begin on one look and end on the other
    on(Click, this, [this] { isOn = !isOn; });
}
void UIToggleButton::look(State state) {
    if (useOnForOver) hover = Hover::Plain;
    UIBasicButton::look(state);
    onState->visible = isOn || (useOnForOver && (state == State::Over || state == State::Down));
    offState->visible = !onState->visible;
}

UIToggleGroup::UIToggleGroup(const std::vector<Ref<UIToggleButton>>& buttons)
    : buttons_(buttons.begin(), buttons.end()) {
    for (const auto& b : buttons) {
        b->resetOnRemoved = false;
        b->on(Click, b.get(), [group = Ref(this), b = b.get()] { group->turnOn(b); });
    }
    if (!buttons.empty()) turnOn(buttons[0].get());
}
void UIToggleGroup::turnOn(UIToggleButton* button) {
    const auto is = [button](auto& b) { return b.get() == button; };
    if (!button || std::none_of(buttons_.begin(), buttons_.end(), is)) return;
    on_ = button;
    for (const auto& weak : buttons_)
        if (const auto b = weak.lock()) {
            b->isOn = b == button;
            b->faded = 1;  // the one that is on is not to be pressed, but looks it
            b->setDisabled(b->isOn && !b->alwaysSelectable);
        }
}
void UIToggleGroup::enable() {
    for (const auto& weak : buttons_)
        if (const auto b = weak.lock()) b->setDisabled(false);
}
void UIToggleGroup::disable() {
    for (const auto& weak : buttons_)
        if (const auto b = weak.lock()) {
            b->faded = 0.5f;
            b->setDisabled(true);
        }
}

}  // namespace tamlings
