/*
 * Puts small buttons on the edges of the world view, most of which do no work themselves but emit
 * an event for others to handle. The training button decides on each paint whether it shows, the
 * inventory button flashes on request from the stage, and the promotion pulses until it is
 * clicked. Two helpers make the brighter and darker pictures that the buttons need.
 */
#include "tamlings/ui/world/UIWorldButtons.h"
#include "core/managers/AssetRetriever.h"
#include "core/utils/format.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/events/AppEvents.h"
#include "tamlings/remote/paths.h"
#include "tamlings/ui/Purchaser.h"
#include "tamlings/ui/screens/pressTwice.h"
#include "tamlings/ui/tooltip/TooltipManager.h"

namespace tamlings {
using core::UIBitmapButton;
using G = TamlingsGlobals;

// Works on a clone, so the bitmap that picture() returned keeps its colours for its other users.
// The factor applies to red, green and blue alike: 0.75 turns 200 into 150.
static Ref<const Bitmap> lit(const char* name, float light) {
    const auto bitmap = picture(name)->clone();
    bitmap->colorTransform({0, 0, bitmap->width(), bitmap->height()}, {light, light, light});
    return bitmap;
}
static Ref<UIBitmapButton> pictured(const char* up, const char* down) {
    auto button = make<UIBitmapButton>(picture(up));
    // The pressed picture is lightened by a fifth, and the last one is the normal picture at three
    // quarters of its light. There is none for the second place.
    button->setPicture(picture(up), nullptr, lit(down, 1.2f), lit(up, 0.75f));
    return button;
}

void PictureButton::look(State state) {
    UIBitmapButton::look(state);
    // Comes after the base class has set its own look. Every state except Up is brightened, not
    // just the one under the pointer.
    face->color = state == State::Up ? ColorTransform{} : bright;
}

UIWorldTP::UIWorldTP() : WorldUI({1, 0}, {-2, 50}, {84, 50}) {
    button_ = put(make<UIBitmapButton>("ButtonBGDarkLightBlue", 74, 42), -74, 3);
    button_->face->icon(currencyInfo(Currency::TrainingPoints).icon, 6, 11, core::Middle, 0.875f);
    button_->face
        ->text([] { return core::formatNumber(G::player->balance(Currency::TrainingPoints)); }, 22, 12, 12,
               White, Align::Left)
        ->maxWidth = 46;
    button_->face->text("TRAIN", 37, 29, 10, White);
    button_->on(Click, this, [this] { emit(TamlingsUIEvent::LOAD_TRAINING_UI, {.points = true}); });
    TooltipManager::addTooltip(button_.get(), "Click to train using your remaining TP");
}
void UIWorldTP::paint(Recorder& recorder) {
    // Checked on each paint, so the button goes away with the last point and returns with new
    // ones, without a listener on the balance.
    button_->visible = G::game == G::GAME_BRINDLE && G::player->balance(Currency::TrainingPoints) > 0;
    WorldUI::paint(recorder);
}

UIWorldInventory::UIWorldInventory() : WorldUI({0.5f, 1}, {257, -52}, {257, 0}) {
    button_ = add(pictured("WorldInventoryButtonUp", "WorldInventoryButtonDown"));
    button_->on(Click, this, [this] { emit(TamlingsUIEvent::OPEN_INVENTORY, {}); });
    TooltipManager::addTooltip(button_.get(), "Open Inventory");
    // There is no stage to listen to before this panel has been added to one.
    on(AddedToStage, this, [this] {
        // Ends the flashing however the inventory was opened, not only by a click on this button.
        stage()->on(TamlingsUIEvent::OPEN_INVENTORY, this, [this] { flashing_ = nullptr; });
        stage()->on(TamlingsUIEvent::FLASH_INVENTORY, this, [this](TamlingsUIEvent::Flashing& event) {
            flashing_ = flashing(*button_, 1.7f);
            // With 0 seconds no timer is set, and the flashing lasts until the inventory is
            // opened.
            if (event.seconds > 0) after(this, event.seconds, [this] { flashing_ = nullptr; });
        });
    });
}

UIWorldMinimap::UIWorldMinimap() : WorldUI({0.5f, 1}, {317, -52}, {317, 0}) {
    button_ = add(pictured("WorldMapButtonUp", "WorldMapButtonDown"));
    button_->on(Click, this, [this] { emit(TamlingsUIEvent::TOGGLE_MINIMAP_UI, {}); });
    TooltipManager::addTooltip(button_.get(), "Toggle Map");
}

UIEarlyReleaseButton::UIEarlyReleaseButton(const std::string& image)
    : WorldUI({0.5f, 0}, {324, 136}, {324, 136}) {
    canToggle = false;
    const auto button = add(make<PictureButton>());
    button->face->add(make<core::RemotePicture>(core::RemotePicture::Fit{.maxWidth = 98, .maxHeight = 60}))
        ->load(contentPath(image));
    // Shrinks to 85% and grows back, 0.6 seconds each way, without end. Only the body is scaled,
    // so the button's own place and size are not touched.
    tween(button->body, 0.6, {.scale = 0.85f}, {.ease = Ease::SineInOut, .repeat = -1, .back = true});
    button->on(Click, this, [button = button.get()] {
        // Brings the body back to full size, wherever in its pulse the click found it.
        tween(button->body, 0.2, {.scale = 1});
        Purchaser::callJavascript("PopupEarlyRelease");
    });
    TooltipManager::addTooltip(button.get(), "Early Release!");
}

}  // namespace tamlings
