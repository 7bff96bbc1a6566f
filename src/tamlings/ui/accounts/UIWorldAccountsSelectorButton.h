// A row of the account chooser: an account of this device, or a new game.
#pragma once
#include "core/ui/buttons/UIBitmapButton.h"
#include "tamlings/data/TamlingsAccount.h"

namespace tamlings {

class UIWorldAccountsSelectorButton : public core::Panel {
public:
    UIWorldAccountsSelectorButton();
    void init(const Ref<TamlingsAccount>& account);  // null: a new game
    const Ref<TamlingsAccount>& account() const { return account_; }
    const Ref<core::UIBitmapButton> button;  // the row itself, for the owner to listen to

    // The cog opens a small menu with more actions for the account; each emits an event from this row. The
    // chooser passes on every click here, because a click elsewhere closes the menu.
    void clicked(const DisplayObject* what);

private:
    Ref<core::Panel> menu(bool canConnect);
    Ref<TamlingsAccount> account_;
    Ref<core::Panel> signs_, menu_;
    Ref<core::UIBitmapButton> cog_;
};

}  // namespace tamlings
