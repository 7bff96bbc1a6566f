/*
 * Two popups around a capture: one lets the player name the creature, the other sells one more
 * attempt. Both report from onClosed(), so a listener hears the outcome only once the window
 * closes. Buying passes through several steps: buy() asks mayBuy, spend() deals with the Platinum,
 * ask() calls the server, and only a successful answer sets bought_ and closes the window. The
 * purchased signal depends on that flag, whereas the name is sent whichever way its window closes.
 */
#include "tamlings/battle/hud/capturePopups.h"
#include "core/ui/buttons/UITextButton.h"
#include "platform/text/letters.h"
#include "tamlings/data/PurchasePrices.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/ui/UITutorialArrowManager.h"
#include "tamlings/ui/ask.h"
#include "tamlings/ui/screens/Rays.h"

namespace tamlings::battle {

using core::Corner;
using G = TamlingsGlobals;

// ---- the name -----------------------------------------------------------------------------------

UIFightPopupCapture::UIFightPopupCapture(const Ref<Tamling>& captured, bool tutorial) : tutorial_(tutorial) {
    put(make<Rays>(400.f, 0.7f, ColorTransform{1, 0.9f, 0.55f}), 174, -110);
    okay_ = put(make<UILabelButtonNew>(UILabelButtonNew::CAPTURE, 103, 44, tutorial ? "Continue" : "Okay"),
                -53, 40);
    okay_->on(Click, this, [this] { accept(); });
    const auto body = put(make<core::Panel>(), -221, -82);
    body->frame("ButtonBGCapture", 6, 0, 129, 63);
    body->icon("FightCaptureTextTitle", 17, 8, Corner);
    body->text("Captured!", 17 + 53.5f, 18, 12, White)->maxWidth = 52;
    body->frame("ButtonBGCapture3Corner", 0, 35, 354, 95);
    body->frame("ContentBGCapture", 7, 59, 266, 63);
    body->text("You successfully captured:", 140, 48, 12);
    icon("FightCaptureBook", -61, -255, Corner);

    const auto sprite = make<TamlingSprite>(0.f, 330.f);
    sprite->init(captured);
    const auto growing = put(make<Container>(), 174, -70);  // grows about its middle
    growing->scaleX = growing->scaleY = 0;
    // The sprite hangs 110 below the container's origin, and the container is what gets scaled, so
    // the growth spreads from that origin and not from the sprite's own.
    growing->add(sprite)->y = 110;
    tamling_ = growing;

    field_ = put(make<InputField>(250.f, lettering(16, White, Align::Center), 29.25f), -206, -7);
    // Locked until Rename is clicked. The creature's evolutionName is filled in below, so the
    // player can accept at once.
    field_->enabled = false;
    field_->allowed = "A-Za-z0-9 ";
    field_->maxLength = 20;  // the server stores no more
    field_->setText(captured->evolutionName);
    // name() is trimmed, so a field with nothing but spaces also disables the button.
    field_->on(Changed, this, [this] { okay_->setDisabled(name().empty()); });
    field_->on(Submitted, this, [this] { accept(); });

    TextStyle small = lettering(12);
    small.underline = true;
    const auto again = put(make<core::UITextButton>("Rename", small, Gold), -208, 18);
    // Takes a bare pointer on purpose: a Ref kept in the button's own listener would hold the
    // button alive through itself. The listener cannot outlast the button it belongs to.
    again->on(Click, this, [this, again = again.get()] {
        again->visible = false;
        rename();
    });
}
void UIFightPopupCapture::rename() {
    if (app().fullscreen()) app().setFullscreen(false);  // some devices show no keyboard in full screen
    field_->enabled = true;
    field_->focus();
    field_->selectAll();
}
void UIFightPopupCapture::accept() {
    // Needed although the button is disabled for an empty name, because submitting the field comes
    // here without the button.
    if (name().empty()) return;
    UITutorialArrowManager::removeArrow();
    field_->enabled = false;
    close();
}
std::string UIFightPopupCapture::name() const { return std::string(trimmed(field_->text())); }
void UIFightPopupCapture::onEnter() {
    PopupWindow::onEnter();
    // Grows from the scale of 0 set in the constructor; without this tween the creature would stay
    // invisible.
    tween(tamling_, 0.35, {.scale = 1}, {.ease = Ease::BackOut});
    if (tutorial_) UITutorialArrowManager::addArrow(UITutorialArrowManager::UP, {{0.5f, 0.5f}, {1, 90}});
}
void UIFightPopupCapture::onClosed() {
    // Sent before the base class finishes closing. Only accept() makes sure that the name is not
    // empty.
    named.emit(name());
    PopupWindow::onClosed();
}

// ---- one more capture ---------------------------------------------------------------------------

constexpr float wordsHigh = 53, popupWide = 332, popupHigh = wordsHigh + 69;

UIFightPopupCapturePurchase::UIFightPopupCapturePurchase(const Ref<TamlingSprite>& wanted)
    : ScreenWindow("", popupWide, popupHigh, {.body = nullptr, .cross = UICloseButton::CAPTURE}),
      wanted_(wanted),
      lit_(add(make<Picture>())) {
    lit_->snap = false;
    home.y -= 18;  // room for the button at its lower edge
    cross->x = 324;
    cross->y = 32;
    const auto words = make<core::Text>("", lettering(15, White, Align::Center));
    words->style.wrap = 305;
    words->style.leading = -2;
    words->text =
        "You have already used your capture attempt this battle, but you may purchase a 100% capture "
        "attempt by clicking below.";

    // The panel ends at 36 + 53 + 33 = 122, which is popupHigh. The button begins at 105 and is 54
    // high, so it overlaps the panel by 17 and hangs 37 below it.
    const auto button = hang(make<core::UIBitmapButton>("ButtonBGEnchant", 252, 54), 40, popupHigh - 17);
    const auto price = button->face->text("Capture now for " + std::to_string(G::purchasePrices->capture),
                                          110, 33, 16, White);
    price->style.outlineColor = 0xff7e5a19;
    // Placed by the measured width, as the price can have any number of digits: a text 140 wide
    // puts the icon's middle at 110 + 70 + 16 = 196.
    button->face->icon("IconCurrencyPlatinum", price->x + price->width() / 2 + 16, 34, core::Middle, 0.85f);
    button->on(Click, this, [this] { buy(); });

    frame("ButtonBGCapture", 6, 0, 111, 63);
    icon("FightCaptureTextPurchaseTitle", 16, 9, Corner);
    text("100%", 16 + 45.5f, 19, 12, White)->maxWidth = 38;
    frame("ButtonBGCapture3Corner", 0, 36, popupWide, wordsHigh + 33);
    frame("ContentBGCapture3Corner", 7, 44, 318, wordsHigh + 17);
    put(words, popupWide / 2, 52 + wordsHigh / 2);
}

// Draws the wanted creature once more above the dark cover, exactly where it stands, breathes and blinks.
void UIFightPopupCapturePurchase::paint(Recorder& recorder) {
    const Picture& there = *wanted_->bitmap;
    // Taken anew at each paint, because the creature's animation may have changed its bitmap.
    lit_->bitmap = there.bitmap;
    lit_->visible = wanted_->parent();  // it may have left the stage
    // Carries two corners of one bitmap unit over the stage into this window; their distance is
    // the scale. If they land at (100, 50) and (101.5, 51.5), the scale is 1.5 both ways. A
    // mirrored creature gives a negative scaleX. Two points cannot express a rotation.
    const Point from = toLocal(there.toStage({0, 0})), to = toLocal(there.toStage({1, 1}));
    lit_->x = from.x;
    lit_->y = from.y;
    lit_->scaleX = to.x - from.x;
    lit_->scaleY = to.y - from.y;
    // Comes last, since it draws lit_ with the values set above.
    ScreenWindow::paint(recorder);
}

// The player has paid, even if the fight ends before the server answers.
void UIFightPopupCapturePurchase::buy() {
    // Without a mayBuy the purchase is allowed. If it refuses, the window closes before anything
    // is spent.
    if (mayBuy && !mayBuy()) return close();
    // Read once, so that spend() and the later deduction work with the same amount even if the
    // prices change in between.
    const int32_t price = G::purchasePrices->capture;
    spend(Currency::Platinum, price, "You do not have enough Platinum to purchase a capture.", [this, price] {
        ask(G::player.get(), "/training/capture",
            {.lock = this,
             .failText = "An unknown error occurred when attempting to purchase a capture.",
             .ok = [popup = Weak(this), price](const Value& data) {
                 // Stands before the check of popup because the Platinum is gone whether or not
                 // the window still exists. The answer's own figure is used, with price as the
                 // fallback.
                 G::player->change(Currency::Platinum, -data["spent_platinum"].toInt(price));
                 // The popup is held weakly, as the answer may arrive after it is gone.
                 if (!popup) return;
                 popup.get()->bought_ = true;
                 popup.get()->close();
             }});
    });
}
void UIFightPopupCapturePurchase::onClosed() {
    // Closing with the cross leaves bought_ false, so nothing is reported.
    if (bought_) purchased.emit();
    ScreenWindow::onClosed();
}

}  // namespace tamlings::battle
