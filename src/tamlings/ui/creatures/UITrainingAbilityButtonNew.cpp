/*
 * Shows one move as a button that acts on the second click and opens a card while the pointer is
 * over it. init() sets the move, look() redraws everything from move, type and state, and act()
 * sends the event that fits the type. actionable() decides both whether the button invites a click
 * and whether act() does more than close the card. The card hangs on the stage and not on the
 * button, so each way of leaving the button has to close it through hideCard().
 */
#include "tamlings/ui/creatures/UITrainingAbilityButtonNew.h"
#include <algorithm>
#include <cmath>
#include "core/console/Console.h"
#include "core/ui/interfaceSound.h"
#include "platform/text/letters.h"
#include "tamlings/ui/creatures/UITrainingAbilityPopup.h"
#include "tamlings/ui/screens/pressTwice.h"

namespace tamlings {

constexpr Color brown = 0xff7e5a19, panel = 0xff184e6b;

UITrainingAbilityButtonNew::UITrainingAbilityButtonNew(bool end, Type type) : type(type), end(end) {
    background_ = body->addAt(make<Picture>(), 0);
    plate_ = face->put(make<Picture>(), 7, 6);
    element_ = face->put(
        make<ContentPicture>(core::RemotePicture::Fit{.at = core::Corner, .width = 44, .height = 44}), 8, 8);
    name_ = face->paragraph("", 0, 0, 100, 14, White);
    name_->style.leading = -3;  // so that two lines fit above the mark
    mark_ = face->plain("ENCHANTED", 0, 45, 10, brown, Align::Center);
    hint_ = face->plain("CLICK TO FORGET", 0, 28, 14, brown, Align::Center, 100);
    mark_->filters = hint_->filters = {Filter::shadow(0.8f, 45, White, 0)};
    pressTwice(*this, this, [this] { act(); });
    on(Over, this, [this] {
        if (!sounds && !disabled()) core::playInterfaceSound("button_roll");  // there is a card to read
        showCard();
    });
    on(Out, this, [this] { hideCard(); });
    // A button removed under the pointer may get no Out, and its card would stay on the stage.
    on(RemovedFromStage, this, [this] { hideCard(); });
}
void UITrainingAbilityButtonNew::init(const Ref<TamlingAbility>& ability, const Ref<Tamling>& creature) {
    const bool other = ability_ != ability;
    ability_ = ability;
    tamling_ = creature;
    // UITrainingAbilityButtons calls this for its filled cells at each paint, mostly with the same
    // move, so an unchanged one must not disturb the open card.
    if (!other || !card_) return;
    // Another move has come under the pointer, because the wheel has turned the page: forget the first click.
    after(this, 0, [this] {
        if (!card_) return;
        // Out closes the old card and Over opens one for the new move. If the cell has become
        // empty, showCard() returns without a card.
        emit(Out, PointerEvent{});
        emit(Over, PointerEvent{});
    });
}

bool UITrainingAbilityButtonNew::actionable() const {
    if (!ability_ || type == TYPE_NEWLY_LEARNED) return false;
    // Fight and forgettable moves can be clicked whenever there is a move; an enchantable one only
    // until it is enchanted, and only if it can be.
    return type != TYPE_ENCHANTABLE || (!ability_->enchanted && ability_->enchant.enchantable);
}
void UITrainingAbilityButtonNew::act() {
    hideCard();
    if (!actionable()) return;
    if (type == TYPE_FIGHT) emit(AbilitySelectedEvent::ABILITY_SELECTED, AbilitySelectedEvent{{}, ability_});
    // Without a creature no event is sent, since the enchantment needs both. A forgettable move
    // sends none either.
    if (type == TYPE_ENCHANTABLE && tamling_)
        emit(EnchantEvent::ENCHANT, EnchantEvent{{}, ability_, tamling_});
}
void UITrainingAbilityButtonNew::simulateClick() {
    if (!ability_) return;
    core::Console::log("Simulating click for ability " + std::to_string(ability_->abilityID) + " " +
                       escapeHtml(ability_->name));
    // Goes past pressTwice(), so one call is enough; actionable() still has its say.
    act();
}

void UITrainingAbilityButtonNew::look(State state) {
    hand = sounds = actionable() && !disabled();
    // A button that does nothing must not seem to give way, so pressing it looks like hovering.
    if (state == State::Down && !hand) state = State::Over;
    const bool over = state == State::Over || state == State::Down;
    // An enchanted move is gold in every state. Others turn gold under the pointer, except in a
    // fight, where they become brighter instead.
    const bool lit = ability_ && ability_->enchanted, gold = lit || (over && type != TYPE_FIGHT);
    const std::string art = end ? "AbilityButtonEndBG" : "AbilityButtonConnectingBG";
    background_->bitmap = picture(gold ? art + "Over" : art);
    float light = 1;
    if (over && lit)
        light = state == State::Down || type == TYPE_FORGETTABLE ? 1 : 1.1f;
    else if (over && type == TYPE_FIGHT)
        light = 1.2f;
    background_->color = {light, light, light};
    background_->scaleY = state == State::Down ? -1 : 1;
    // The pressed look is the picture upside down. A scale of -1 flips it above its origin, so it
    // is moved down by its own height to cover the same place.
    background_->y = state == State::Down ? float(background_->bitmap->height()) : 0;
    plate_->bitmap = picture(gold ? "AbilityButtonElementBGOver" : "AbilityButtonElementBG");

    element_->path = ability_ ? elementSign(ability_->elementID, "large") : "";
    hint_->visible = ability_ && over && type == TYPE_FORGETTABLE;
    name_->visible = !hint_->visible;
    mark_->visible = lit && !hint_->visible;
    name_->text = ability_ ? upperCase(ability_->name) : "";
    name_->x = mark_->x = hint_->x = end ? 112 : 103;
    name_->maxHeight = lit ? 29 : 34;
    name_->style.wrap = end ? 110 : 96;
    name_->style.outlineColor = gold ? brown : TextStyle{}.outlineColor;
    // Needs the text, wrap and height set above, because lineCount() depends on them.
    name_->y = lit && name_->lineCount() > 1 ? 21 : 28;  // two lines leave room for the mark
    UIBitmapButton::look(state);
    // Never transparent, because the end of its neighbour lies behind it.
    body->alpha = 1;
    // A disabled fight move is mixed with the panel's colour in place of transparency. Setting the
    // colour on each call also clears it when the move is enabled again.
    color =
        state == State::Disabled && type == TYPE_FIGHT ? ColorTransform::tint(panel, 0.4f) : ColorTransform{};
}

void UITrainingAbilityButtonNew::showCard() {
    hideCard();
    if (!ability_ || !stage()) return;
    auto card = make<UITrainingAbilityPopup>(*ability_, type);
    const Matrix place = worldMatrix();
    const Point top = toStage({87, 3});
    // On the stage the card no longer shares the button's scale, so it takes it over here.
    card->scaleX = card->scaleY = place.d;
    const float half = card->width() / 2, edge = float(stage()->width()) - 2;
    // Keeps the card 2 pixels inside the stage: 230 wide on a stage of 1000, its middle stays
    // between 117 and 883. The max() is for a stage narrower than the card, as clamp() needs its
    // upper bound not below the lower one.
    card->x = std::floor(std::clamp(top.x, half + 2, std::max(half + 2, edge - half)));
    card->y = std::floor(top.y);
    card_ = stage()->add(card);
}
void UITrainingAbilityButtonNew::hideCard() {
    if (card_) card_->removeFromParent();
    card_ = nullptr;
}

}  // namespace tamlings
