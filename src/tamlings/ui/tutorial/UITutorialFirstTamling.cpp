/*
 * Presents the creature with its suggested name in a locked field and sends the name to the
 * server. The save button and the field's own submit both end in save(), while rename() unlocks
 * the field. A successful answer updates the player's record and closes the window; after a
 * failure the field is opened again for another try.
 */
#include "tamlings/ui/tutorial/UITutorialFirstTamling.h"
#include "core/ui/buttons/UITextButton.h"
#include "platform/text/letters.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/display/AnimatedTamlingSprite.h"
#include "tamlings/display/ContentPicture.h"
#include "tamlings/remote/paths.h"
#include "tamlings/ui/UITutorialArrowManager.h"
#include "tamlings/ui/ask.h"
#include "tamlings/ui/screens/Rays.h"

namespace tamlings {

UITutorialFirstTamling::UITutorialFirstTamling(const Ref<Tamling>& tamling)
    : tamling_(tamling), nameField_(make<InputField>(240.f, lettering(20, White, Align::Center), 32.f)) {
    put(make<Rays>(420.f, 0.5f), 0, 0);
    const auto saveButton =
        put(make<UILabelButtonNew>(UILabelButtonNew::DARK_LIGHT_BLUE, 168, 46, "Save & Continue", 15.f), -17,
            161);
    saveButton->label->y += 3;
    // Asked anew through the function, so the button follows what is typed.
    saveButton->offWhile = [this] { return trimmed(nameField_->text()).empty(); };
    saveButton->on(Click, this, [this] { save(); });

    put(make<ContentPicture>(core::RemotePicture::Fit{.at = core::Corner}), -128, -135)->path =
        "/game/assets/ui/tutorial/tamling_bg.jpg";
    frame("FirstTamlingFrame", -158, -186, 317, 357);
    put(make<ContentPicture>(core::RemotePicture::Fit{.at = core::Corner, .width = 51, .height = 51}), -151,
        -179)
        ->path = elementSign(tamling->element.elementID, "large");
    figure_ = put(make<core::Panel>(), 14, 84);
    figure_->add(make<Shape>())->fill(Color(0x4d1c4440)).ellipse(-80, -28, 160, 56);
    figure_->add(make<AnimatedTamlingSprite>(0.f, 226.f))->init(tamling);

    nameField_->enabled = false;
    // Blanks are allowed, so a name can consist of nothing else. The checks therefore trim it
    // before they test for emptiness.
    nameField_->allowed = "A-Za-z0-9 ";
    nameField_->setText(tamling->evolutionName);
    nameField_->on(Submitted, this, [this] { save(); });
    put(nameField_, -92, -172);
    const TextStyle small{.size = 10, .color = 0xff1d3347, .underline = true};
    renameButton_ = put(make<core::UITextButton>("Rename", small, 0xff315677), 101, -151);
    renameButton_->widen(16, 10);
    renameButton_->on(Click, this, [this] { rename(); });
}
void UITutorialFirstTamling::onEnter() {
    PopupWindow::onEnter();
    // A little hop: from 84 up to 64 and back down.
    tween(figure_, 0.2, {.y = 64}, {.repeat = 1, .back = true});
    UITutorialArrowManager::addArrow(UITutorialArrowManager::LEFT, {.offset = {156, 187}});
}
void UITutorialFirstTamling::onClosed() {
    // save() has already taken the arrow away; this also covers a close that did not come through
    // it.
    UITutorialArrowManager::removeArrow();
    PopupWindow::onClosed();
}
void UITutorialFirstTamling::rename() {
    // Nothing shows this link again, since the field stays open from here on.
    renameButton_->visible = false;
    nameField_->enabled = true;
    nameField_->focus();
    // With everything selected, the first key typed replaces the suggested name.
    nameField_->selectAll();
}
void UITutorialFirstTamling::save() {
    // Submitting from the field does not pass the save button, so the test for an empty name is
    // needed here as well.
    if (trimmed(nameField_->text()).empty()) return;
    UITutorialArrowManager::removeArrow();
    ask(this, commandPath("/training/name", {tamling_->playerTamlingID, nameField_->text()}),
        {.lock = this,
         .failText = "An error occurred when attempting to name your Tamling.",
         .ok =
             [this](const Value& named) {
                 // The record is updated before the window closes, so whatever follows the closing
                 // finds the new name.
                 TamlingsGlobals::player->tamlingsNew.updateFromObject(named);
                 // Only success closes the window. After a failure, rename() puts the player back
                 // into the field.
                 close();
             },
         .told = [this] { rename(); }});
}

}  // namespace tamlings
