// A balance of the player, with a button to get more.
#pragma once
#include "core/ui/buttons/UIBitmapButton.h"
#include "tamlings/data/Currency.h"

namespace tamlings {

class UIShopCurrency : public core::Panel {
public:
    explicit UIShopCurrency(Currency currency, float width = 120);
};

class UIWorldAddButtonGreen : public core::UIBitmapButton {  // a plus sign; the owner listens for clicks
public:
    UIWorldAddButtonGreen();

private:
    void look(State state) override;
};

}  // namespace tamlings
