#include "core/display/FlipCard.h"

namespace core {

FlipCard::FlipCard(std::string_view front, std::string_view back)
    : front_(add(make<RemotePicture>())), back_(add(make<RemotePicture>())) {
    hand = true;
    focus = 1100;                // nearer to the eye, the edge that swings forward would cover the screen
    back_->fit.mirrored = true;  // it is only seen from behind
    front_->load(front);
    back_->load(back);
    on(Click, this, [this] { flip(); });
}
void FlipCard::flip() {
    target_ -= 180;
    tween(this, 0.4, {{&turn, target_}}, {.ease = Ease::Linear});
    tween(this, 0.2, {{&depth, -160}}, {.ease = Ease::SineOut, .alongside = true});
    tween(this, 0.2, {{&depth, 0}}, {.ease = Ease::SineIn, .delay = 0.2f, .alongside = true});
}
void FlipCard::paint(Recorder& recorder) {
    const bool front = bool(front_->bitmap()), back = bool(back_->bitmap()), ready = front && back;
    front_->visible = !front || (ready && facing());  // one that is not here shows nothing, but asks again
    back_->visible = !back || (ready && !facing());
    Card::paint(recorder);
}

}  // namespace core
