// The account chooser, which shows three rows at a time. It emits the player's choice as a
// TamlingsAccountEvent.
#pragma once
#include "core/ui/popups/PopupWindow.h"
#include "tamlings/ui/buttons/UILabelButtonNew.h"
#include "tamlings/ui/screens/PagedView.h"
#include "tamlings/ui/accounts/UIWorldAccountsSelectorButton.h"

namespace tamlings {

class UIWorldAccountsPopup : public core::PopupWindow {
public:
    UIWorldAccountsPopup();
    void initAccounts();  // shows the present accounts of this device

private:
    Ref<PagedView<UIWorldAccountsSelectorButton>> rows_;
    Ref<UILabelButtonNew> import_;
};

}  // namespace tamlings
