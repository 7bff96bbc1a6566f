/*
 * Draws a button anew from its state each time it is painted. Pointer events keep over_ up to date
 * and play sounds. paint() first lets offWhile turn the button on or off, then state() works out
 * the state from pointer, over_ and what the stage has as pressed, and look() applies it to
 * picture and face. Being disabled is no flag of its own but the absence of pointer, so whatever
 * changes pointer changes the look as well.
 */
#include "core/ui/buttons/UIBitmapButton.h"
#include "core/ui/interfaceSound.h"

namespace core {

UIBitmapButton::UIBitmapButton(Ref<const Bitmap> up)
    : body(make<Container>()), face(make<Panel>()), picture_(make<Picture>()) {
    hand = true;
    body->pointer = face->pointer = false;  // the button itself is what one presses
    add(body);
    body->add(picture_);
    body->add(face);
    setPicture(std::move(up));

    on(Over, this, [this] {
        over_ = true;
        if (!held() && sounds && !disabled()) playInterfaceSound("button_roll");
    });
    on(Out, this, [this] { over_ = false; });
    on(Press, this, [this] {
        if (sounds) playInterfaceSound("button_click");
    });
    // While it is off, the pointer may still reach its parts.
    for (const auto* event : {&Press, &Release, &Click})
        body->on(*event, this, [this](PointerEvent& e) { e.stopped |= disabled(); });
    on(RemovedFromStage, this, [this] {
        over_ = false;
        if (resetOnRemoved) setDisabled(false);
    });
}
UIBitmapButton::UIBitmapButton(std::string_view frame, int width, int height)
    : UIBitmapButton(stretched(frame, width, height)) {
    turns_ = true;
}

// With tellsWhy, body takes the pointer in place of the button, so a tooltip is still found while
// presses are stopped at body.
void UIBitmapButton::setDisabled(bool yes, bool tellsWhy) {
    pointer = !yes;
    pointerChildren = !yes || tellsWhy;
    body->pointer = yes && tellsWhy;
}
void UIBitmapButton::widen(float beside, float above) {
    wider_ = {beside, above};
    hitArea = reach_ = make<Box>(0.f, 0.f, Color(0));
    spread();
}
// A body 20 wide at x 0, widened by 6, gets a reach from -6 to 26.
void UIBitmapButton::spread() {
    const Rect own = body->bounds();
    reach_->x = own.x - wider_.x;
    reach_->y = own.y - wider_.y;
    reach_->w = own.w + 2 * wider_.x;
    reach_->h = own.h + 2 * wider_.y;
}
UIBitmapButton* UIBitmapButton::of(DisplayObject* part) {
    for (; part; part = part->parent())
        if (auto* const button = dynamic_cast<UIBitmapButton*>(part)) return button;
    return nullptr;
}
// A press on a button that lies on this one does not count, as of() finds the inner one first.
bool UIBitmapButton::held() const { return stage() && of(stage()->pressed()) == this; }
UIBitmapButton::State UIBitmapButton::state() const {
    if (disabled()) return State::Disabled;
    if (!over_) return State::Up;
    return held() ? State::Down : State::Over;
}
void UIBitmapButton::setPicture(Ref<const Bitmap> up, Ref<const Bitmap> over, Ref<const Bitmap> down,
                                Ref<const Bitmap> disabled) {
    pictures_[int(State::Down)] = down ? std::move(down) : over;
    pictures_[int(State::Over)] = std::move(over);
    pictures_[int(State::Disabled)] = std::move(disabled);
    pictures_[int(State::Up)] = picture_->bitmap = std::move(up);
}

void UIBitmapButton::look(State state) {
    if (state == State::Down && !pressIn) state = State::Over;
    const auto& own = chosen && chosenPicture ? chosenPicture : pictures_[int(state)];
    // Only without a picture for being pressed; one given for over counts as such, through
    // setPicture.
    const bool turned = state == State::Down && !own && turns_ && pictures_[int(State::Up)];
    picture_->bitmap = own ? own : pictures_[int(State::Up)];
    picture_->color = own || turned || state == State::Disabled ? ColorTransform{} : bright;
    picture_->scaleY = turned ? -1 : 1;
    // Turned over, a picture 40 high would lie from -40 to 0; this brings it back to 0 to 40.
    picture_->y = turned ? float(picture_->bitmap->height()) : 0;
    face->y = state == State::Down ? 1 : 0;
    body->alpha = state == State::Disabled && !own ? faded : 1;
}
void UIBitmapButton::paint(Recorder& recorder) {
    if (offWhile && offWhile() != disabled()) {
        setDisabled(!disabled(), true);
        // The hand is remembered on the way off and given back on the way on.
        if (disabled()) hand_ = hand;
        hand = !disabled() && hand_;
    }
    look(state());
    if (reach_) spread();
    Container::paint(recorder);
}

}  // namespace core
