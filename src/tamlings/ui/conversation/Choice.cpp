/*
 * Builds a clickable answer: a plate sized to its wrapped text, which changes colour under the
 * pointer.
 */
#include "tamlings/ui/conversation/Choice.h"

namespace tamlings {

constexpr Color resting = 0xff5a7993, pointedAt = 0xff96acbe;

Choice::Choice(std::string responseName, std::string text, float width)
    : responseName(std::move(responseName)) {
    hand = true;
    pointerChildren = false;
    const auto plate = add(make<Shape>());
    const auto words = add(make<Label>(
        std::move(text), TextStyle{.size = 15, .color = resting, .wrap = width - 16, .leading = -2}));
    words->x = 8;
    words->y = 4;
    // Drawn after the label is made, because the wrapped text decides the plate's height:
    // words->height() plus 4 above and 4 below.
    plate->fill(Color(0x66ffffff)).roundRect(0, 0, width - 2, words->height() + 8, 6, 3);
    on(Over, this, [words = words.get()] { words->style.color = pointedAt; });
    on(Out, this, [words = words.get()] { words->style.color = resting; });
}

}  // namespace tamlings
