/*
 * Asks says_ for its words each time it is painted, so that no one has to tell it of a change;
 * disc and text hide together.
 */
#include "tamlings/ui/screens/Badge.h"

namespace tamlings {

Badge::Badge(Fn<std::string()> words)
    : says_(std::move(words)), mark_(add(make<Container>())), words_(text("", 0, 0, 13, White)) {
    pointer = pointerChildren = false;
    const auto disc = mark_->add(make<Shape>());
    disc->fill(Ink).circle(0, 0, 11);
    disc->fill(Color(0xffa82c3a)).circle(0, 0, 9);
    disc->fill(Color(0xffe04a45)).circle(0, -1, 8);
    // Keeps the words inside the disc, which is 18 wide within its dark rim.
    words_->maxWidth = 17;
}
void Badge::paint(Recorder& recorder) {
    words_->text = says_();
    mark_->visible = words_->visible = !words_->text.empty() && words_->text != "0";
    Panel::paint(recorder);
}

}  // namespace tamlings
