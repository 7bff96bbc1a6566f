#include "tamlings/ui/conversation/Choice.h"

namespace tamlings {

Choice::Choice(std::string responseName, std::string text, float width)
    : responseName(std::move(responseName)),
      plate_(add(make<Shape>())),
      words_(add(make<Label>(std::move(text), TextStyle{.size = 15, .wrap = width - 16, .leading = -2}))) {
    hand = true;
    pointerChildren = false;
    words_->x = 8;
    words_->y = 4;
    const auto rest = [this] { color(0xffd5f1fa, Steel); };
    rest();
    on(Over, this, [this] { color(0xffffe98f, Brown); });
    on(Out, this, rest);
}
void Choice::color(Color plate, Color text) {
    plate_->clear().fill(plate).roundRect(0, 0, words_->style.wrap + 16, words_->height() + 8, 6);
    words_->style.color = text;
}

}  // namespace tamlings
