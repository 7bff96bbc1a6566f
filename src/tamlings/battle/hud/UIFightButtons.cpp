/*
 * Puts two buttons on the fight stage that place themselves: each works out its position from the
 * stage size when it is built, and again whenever the stage is resized. The capture button turns a
 * click into CAPTURE_TAMLING and leaves the capture itself to whoever listens.
 */
#include "tamlings/battle/hud/UIFightButtons.h"
#include <cmath>
#include "core/display/StageProxy.h"
#include "tamlings/events/AppEvents.h"
#include "tamlings/ui/screens/pressTwice.h"
#include "tamlings/ui/tooltip/TooltipManager.h"

namespace tamlings::battle {

using core::StageProxy;

// Only the upper part is shown until there is a chance to show.
UIFightCaptureButton::UIFightCaptureButton()
    : UIBitmapButton(picture("FightCaptureButton")->part({0, 0, 123, 31})),
      chance_(face->text("", 64, 38, 13, White)) {
    chance_->maxWidth = 50;
    pressIn = false;
    on(Click, this, [this] { emit(CAPTURE_TAMLING, Event{}); });
    // Centres the 123 wide picture; floor keeps x whole, so a stage 1000 wide gives 438 and not
    // 438.5.
    const auto place = [this] {
        x = std::floor((StageProxy::width() - 123) / 2);
        y = 90;
    };
    StageProxy::resized.add(this, place);
    place();
}
void UIFightCaptureButton::setCaptureChance(const std::string& percent, bool isNew) {
    TooltipManager::addTooltip(
        this, std::string(isNew ? "NOT YET CAPTURED\n" : "") + "Capture Chance:  " + percent + "%",
        TooltipManager::Below);
    chance_->text = percent + "%";
    // Replaces the 31 high part from the constructor with the whole picture.
    setPicture(picture("FightCaptureButton"));
}
// calls_ must keep the result for the flashing to go on; stopFlashing() clears it.
void UIFightCaptureButton::startFlashing() { calls_ = flashing(*this); }

UIFightFleeButton::UIFightFleeButton() : UIBitmapButton("ButtonBGDarkLightBlue", 40, 62) {
    face->icon("IconFlee", 9, 7, core::Corner);
    TooltipManager::addTooltip(this, "Run Away", TooltipManager::Above);
    const auto place = [this] {
        x = std::floor(StageProxy::width() / 2) - 374;
        y = StageProxy::height() - 173;
    };
    StageProxy::resized.add(this, place);
    place();
}

}  // namespace tamlings::battle
