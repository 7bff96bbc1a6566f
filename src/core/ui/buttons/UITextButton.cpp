#include "core/ui/buttons/UITextButton.h"

namespace core {

UITextButton::UITextButton(std::string text, const TextStyle& style, Color over, Color down)
    : label(face->add(make<Label>(std::move(text), style))),
      colors_{style.color, over.argb ? over : style.color,
              down.argb   ? down
              : over.argb ? over
                          : style.color} {
    sounds = false;
}
void UITextButton::look(State s) { label->style.color = colors_[s == State::Disabled ? 0 : int(s)]; }

}  // namespace core
