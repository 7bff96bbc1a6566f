/*
 * Shows a creature on a button, or an invitation to capture more when there is none. Both sets of
 * parts are built once, and look switches between them and copies the creature's current values
 * into the labels and pictures. The health bar gets the creature from init and reads it by itself.
 */
#include "tamlings/ui/creatures/TamlingCard.h"
#include "tamlings/display/looks.h"

namespace tamlings {

using core::Corner;

constexpr int cardWide = 161, cardHigh = 74;

TamlingCard::TamlingCard()
    : UIBitmapButton("ButtonBGLightBlue", cardWide, cardHigh),
      blue_(stretched("ButtonBGLightBlue", cardWide, cardHigh)),
      gold_(stretched("ButtonBGYellow", cardWide, cardHigh)) {
    all_ = face->add(make<core::Panel>());
    all_->frame("ContentBGDarker", 6, 4, 60, 63);
    portrait_ = all_->put(make<ContentPicture>(core::RemotePicture::Fit{.at = Corner}), 11, 10);
    level_ = all_->put(make<LevelBadge>(), 49, 51);
    all_->add(make<Shape>())->fill(Ink).circle(145, 17, 13);
    element_ = all_->put(make<ContentPicture>(core::RemotePicture::Fit{.width = 25, .height = 24}), 145, 17);
    name_ = all_->put(make<core::Text>("", TextStyle{.size = 11}), 68, 20);
    name_->maxWidth = 64;
    health_ = all_->put(make<UIFightResultsTamlingHealthBar>(84.f, true), 69, 37);

    bright = {1.2f, 1.1f, 1};
    resetOnRemoved = false;
    // Added to body and not to face, because look hides face when there is no creature.
    empty_ = body->add(make<core::Panel>());
    empty_->icon("PartyCaptureMoreBG", -2, -1, Corner);
    empty_->text("Capture More Tamlings", cardWide / 2, cardHigh / 2, 11, Faint);
}
void TamlingCard::init(const Ref<Tamling>& creature) {
    tamling_ = creature;
    health_->init(creature);
    setDisabled(!creature);
}
void TamlingCard::look(State state) {
    faded = tamling_ ? 0.6f : 1;
    face->visible = bool(tamling_);
    empty_->visible = !tamling_;
    // An empty place gets a null picture in place of the blue or golden ground. golden is read
    // here, so a change to it shows when look next runs.
    const Ref<const Bitmap> none, ground = golden ? gold_ : blue_;
    setPicture(tamling_ ? ground : none);
    // Without a creature the old values stay in the parts, which are hidden with face.
    if (tamling_) {
        portrait_->path = tamling_->spriteAvatar;
        setGrey(*portrait_, tamling_->isDead);
        element_->path = elementSign(tamling_->element.elementID);
        level_->level = tamling_->level;
        name_->text = tamling_->name;
        name_->style.color = golden ? Brown : 0xff213648;
    }
    UIBitmapButton::look(state);
}

}  // namespace tamlings
