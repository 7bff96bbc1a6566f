#include "tamlings/ui/buttons/UIBasicButton.h"
#include <algorithm>

namespace tamlings {

void UIBasicButton::look(State s) {
    UIBitmapButton::look(s);
    const bool hovered = s == State::Over || s == State::Down;
    body->filters.clear();
    if (hovered && hover == Hover::Glow) body->filters = {Filter::glow(0xffffffff, 5, 10)};
    body->color =
        hovered && hover == Hover::Highlight ? ColorTransform{1, 1, 1, 1, 40, 40, 40} : ColorTransform{};
    face->x = face->y = s == State::Down ? pressShift : 0;
}

UIToggleButton::UIToggleButton()
    : onState(face->add(make<core::Panel>())), offState(face->add(make<core::Panel>())) {
    on(Click, this, [this] { isOn = !isOn; });
}
void UIToggleButton::look(State s) {
    if (useOnForOver) hover = Hover::Plain;
    UIBasicButton::look(s);
    onState->visible = isOn || (useOnForOver && (s == State::Over || s == State::Down));
    offState->visible = !onState->visible;
}

UIToggleGroup::UIToggleGroup(std::vector<Ref<UIToggleButton>> buttons) : buttons_(std::move(buttons)) {
    for (auto& b : buttons_) {
        b->resetOnRemoved = false;
        b->on(Click, this, [this, b = b.get()] { turnOn(b); });
    }
    if (!buttons_.empty()) turnOn(buttons_[0].get());
}
void UIToggleGroup::turnOn(UIToggleButton* button) {
    if (std::find(buttons_.begin(), buttons_.end(), button) == buttons_.end()) return;
    on_ = button;
    for (auto& b : buttons_) {
        b->isOn = b == button;
        b->faded = 1;  // the one that is on is not to be pressed, but looks it
        b->setDisabled(b->isOn && !b->alwaysSelectable);
    }
}
void UIToggleGroup::enable() {
    for (auto& b : buttons_) b->setDisabled(false);
}
void UIToggleGroup::disable() {
    for (auto& b : buttons_) {
        b->faded = 0.5f;
        b->setDisabled(true);
    }
}

}  // namespace tamlings
