// The account chooser: three rows at a time. What the player wants comes as a TamlingsAccountEvent.
#pragma once
#include "core/ui/popups/PopupWindow.h"
#include "tamlings/ui/buttons/UILabelButtonNew.h"
#include "tamlings/ui/screens/PagedView.h"
#include "tamlings/ui/accounts/UIWorldAccountsSelectorButton.h"

namespace tamlings {

class UIWorldAccountsPopup : public core::PopupWindow {
public:
    UIWorldAccountsPopup();
    void initAccounts();  // shows those of this device, as they are now

private:
    Ref<PagedView<UIWorldAccountsSelectorButton>> rows_;
    Ref<UILabelButtonNew> import_;
};

}  // namespace tamlings
