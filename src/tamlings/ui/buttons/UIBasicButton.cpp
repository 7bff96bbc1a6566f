/*
 * Runs the base look first, then replaces the body's filters with a glow under the pointer and
 * shifts the face while pressed.
 */
#include "tamlings/ui/buttons/UIBasicButton.h"

namespace tamlings {

void UIBasicButton::look(State state) {
    UIBitmapButton::look(state);
    const bool hovered = state == State::Over || state == State::Down;
    body->filters.clear();
    if (hovered) body->filters = {Filter::glow(glow, 5, 10)};
    face->x = face->y = state == State::Down ? pressShift : 0;
}

}  // namespace tamlings
