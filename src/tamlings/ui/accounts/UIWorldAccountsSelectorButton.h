// A row of the account chooser: an account of this device, or the way to a new game.
#pragma once
#include "core/ui/buttons/UIBitmapButton.h"
#include "tamlings/data/TamlingsAccount.h"

namespace tamlings {

class UIWorldAccountsSelectorButton : public core::Panel {
public:
    UIWorldAccountsSelectorButton();
    void init(const Ref<TamlingsAccount>& account);  // null: a new game
    const Ref<TamlingsAccount>& account() const { return account_; }
    const Ref<core::UIBitmapButton> button;  // the row itself: its owner listens

    // The cog opens a little menu with what else can be done with the account: each entry raises an event of
    // this row. The chooser hands on every click, since a click elsewhere closes the menu.
    void clicked(const DisplayObject* what);

private:
    Ref<core::Panel> menu(bool canConnect);
    Ref<TamlingsAccount> account_;
    Ref<core::Panel> signs_, menu_;
    Ref<core::UIBitmapButton> cog_;
};

}  // namespace tamlings
