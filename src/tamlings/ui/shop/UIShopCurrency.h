// What the player has of a currency, and the way to more of it.
#pragma once
#include "core/ui/buttons/UIBitmapButton.h"
#include "tamlings/data/Currency.h"

namespace tamlings {

class UIShopCurrency : public core::Panel {
public:
    explicit UIShopCurrency(Currency currency, float width = 120);
};

class UIWorldAddButtonGreen : public core::UIBitmapButton {  // a plus; its owner listens
public:
    UIWorldAddButtonGreen();
};

}  // namespace tamlings
