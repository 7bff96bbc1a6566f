/*
 * Colours a label by the button's state; as look() does not call the base, nothing fades,
 * brightens or sinks.
 */
#include "core/ui/buttons/UITextButton.h"

namespace core {

UITextButton::UITextButton(std::string text, const TextStyle& style, Color over, Color down)
    : label(face->add(make<Label>(std::move(text), style))),
      colors_{style.color, over.argb ? over : style.color, down} {
    // Down falls back on over, which itself falls back on the style's colour.
    if (!down.argb) colors_[2] = colors_[1];
    sounds = false;
    widen(6, 5);
}
void UITextButton::look(State state) {
    label->style.color = colors_[state == State::Disabled ? 0 : int(state)];
}

}  // namespace core
