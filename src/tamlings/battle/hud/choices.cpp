/*
 * Builds and refreshes two kinds of button for the action bar: one holds an inventory item and
 * wants two clicks, the other holds a creature and wants one. The constructors lay out empty
 * pictures and texts once, init swaps the data behind them, and look writes that data into the
 * texts and pictures. A click sends an event with the held item or creature, and what follows is
 * left to the listener.
 */
#include "tamlings/battle/hud/choices.h"
#include "core/utils/format.h"
#include "tamlings/ui/screens/pressTwice.h"
#include "tamlings/ui/tooltip/TooltipManager.h"

namespace tamlings::battle {

UIFightItemButton::UIFightItemButton(const ItemSelectedEvent::Type& type)
    : UIBitmapButton("ButtonBGLightBlue", 216, 76) {
    face->frame("ContentBGDarker", 10, 9, 52, 52);
    icon_ =
        face->put(make<ContentPicture>(core::RemotePicture::Fit{.maxWidth = 44, .maxHeight = 44}), 36, 35);
    count_ = face->text("", 60, 54, 13, White, Align::Right);
    name_ = face->text("", 70, 26, 15, White, Align::Left);
    name_->maxWidth = 136;
    line_ = face->text("", 70, 46, 12, White, Align::Left);
    line_->maxWidth = 136;
    // The text is put together at each call, so it follows the item that init set last. An item
    // with "n/a" in both descriptions shows its name alone. Effects are listed from two upwards,
    // because look can write a single one on the button itself.
    TooltipManager::addTooltip(
        this,
        [this]() -> std::string {
            if (!item_) return "";
            const std::string& told =
                item_->descriptionLong == "n/a" ? item_->descriptionShort : item_->descriptionLong;
            std::string all = told == "n/a" ? item_->name : item_->name + "\n" + told;
            if (item_->effects.size() > 1) all += "\n" + core::asLines(item_->effects);
            return all;
        },
        TooltipManager::Above);
    // The event type is held by reference, so it must outlive the button.
    pressTwice(*this, this, [this, &type] {
        if (item_) emit(type, ItemSelectedEvent{{}, item_});
    });
}
void UIFightItemButton::init(const Ref<InventoryItem>& item) {
    // The comparison has to come before item_ is overwritten, or no change would be noticed.
    const bool other = item_ != item, pointed = state() == State::Over || state() == State::Down;
    item_ = item;
    if (!other || !pointed) return;
    // Another item has come under the pointer, because the wheel has turned the page: forget the first click.
    emit(Out, PointerEvent{});
    emit(Over, PointerEvent{});
}
void UIFightItemButton::look(State state) {
    hand = sounds = refusal.empty();
    UIBitmapButton::look(state);
    if (!item_) return;
    icon_->path = item_->sprite;
    name_->text = item_->name;
    count_->text = item_->itemCount() > 1 ? "x" + std::to_string(item_->itemCount()) : "";
    // An empty refusal also clears the line left by the previous item. After that the first effect
    // goes before the short description, and the prompt for the second click replaces whatever
    // stands there.
    line_->text = refusal;
    if (refusal.empty() && !item_->effects.empty())
        line_->text = item_->effects[0];
    else if (refusal.empty() && item_->descriptionShort != "n/a")
        line_->text = item_->descriptionShort;
    if (tweening(body)) line_->text = "Press again to use it";  // it flashes after the first click
}

UIFightTamlingButton::UIFightTamlingButton()
    : plain_(stretched("ButtonBGLightBlue", 161, 76)),
      asked_(stretched("ButtonBGYellow", 161, 76)),
      fighting_(stretched("ButtonBGDarkLightBlue", 161, 76)),
      fainted_(stretched("ContentBGDarker", 161, 76)) {
    face->pointerChildren = false;
    tile_ = face->put(make<UIFightResultsTamlingAvatar>(), 9, 14);
    name_ = face->text("", 56, 24, 15, White, Align::Left);
    name_->maxWidth = 97;
    state_ = face->text("", 56, 46, 12, Pale, Align::Left);
    health_ = face->put(make<UIFightResultsTamlingHealthBar>(95.f), 55, 38);
    on(Click, this, [this] {
        if (canEnter()) emit(TamlingSelectedEvent::TAMLING_SELECTED, TamlingSelectedEvent{{}, tamling_});
    });
}
void UIFightTamlingButton::init(const Ref<Tamling>& creature) {
    tamling_ = creature;
    tile_->init(creature);
    health_->init(creature);
}
void UIFightTamlingButton::look(State state) {
    hand = sounds = canEnter();
    if (!tamling_) return;
    const bool dead = tamling_->isDead;
    const Ref<const Bitmap>& waits = dead ? fainted_ : plain_;
    const Ref<const Bitmap>& stands = fights ? fighting_ : waits;
    // Being asked about comes first, then fighting, then fainted. A creature that has fainted on
    // the stage thus keeps the fighting picture and the word "Fighting", but in the faint color.
    setPicture(chosen ? asked_ : stands);
    // A creature that cannot enter does not react to the pointer, though a disabled button still
    // looks disabled.
    UIBitmapButton::look(canEnter() || state == State::Disabled ? state : State::Up);
    name_->text = tamling_->name;
    name_->style.color = dead ? Faint : White;
    state_->text = fights ? "Fighting" : "Fainted";
    state_->style.color = dead ? Faint : Pale;
    state_->visible = fights || dead;
    health_->visible = !state_->visible;
}

}  // namespace tamlings::battle
