// The action bar's buttons for items, magic, and the other creatures of the team.
#pragma once
#include "core/ui/buttons/UIBitmapButton.h"
#include "tamlings/display/ContentPicture.h"
#include "tamlings/events/AppEvents.h"
#include "tamlings/ui/creatures/AvatarTile.h"
#include "tamlings/ui/creatures/UIFightResultsTamlingHealthBar.h"

namespace tamlings::battle {

// The second click uses it: ItemSelectedEvent.
class UIFightItemButton : public core::UIBitmapButton {
public:
    explicit UIFightItemButton(const ItemSelectedEvent::Type& type);
    void init(const Ref<InventoryItem>& item);  // null: an empty slot
    const Ref<InventoryItem>& item() const { return item_; }
    std::string refusal;  // why it cannot be used now, for the player; "" if it can

protected:
    void look(State state) override;

private:
    Ref<InventoryItem> item_;
    Ref<ContentPicture> icon_;
    Ref<core::Text> name_, line_, count_;
};

// A click asks to switch to it: TamlingSelectedEvent.
class UIFightTamlingButton : public core::UIBitmapButton {
public:
    UIFightTamlingButton();
    void init(const Ref<Tamling>& creature);
    const Ref<Tamling>& tamling() const { return tamling_; }
    bool chosen = false;  // the player is being asked to confirm
    bool fights = false;  // already on the stage
    bool canEnter() const { return tamling_ && !fights && !tamling_->isDead; }

protected:
    void look(State state) override;

private:
    const Ref<const Bitmap> plain_, asked_, fighting_, fainted_;
    Ref<Tamling> tamling_;
    Ref<UIFightResultsTamlingAvatar> tile_;
    Ref<core::Text> name_, state_;
    Ref<UIFightResultsTamlingHealthBar> health_;
};

}  // namespace tamlings::battle
