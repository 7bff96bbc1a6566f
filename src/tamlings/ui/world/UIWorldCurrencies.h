// The balances of platinum, Tamling gems and gold. A click on one opens the place to get more.
#pragma once
#include "tamlings/data/Currency.h"
#include "tamlings/ui/world/WorldUI.h"

namespace tamlings {

class UIWorldCurrencyBar : public core::Panel {
public:
    static constexpr float height = 29;
    explicit UIWorldCurrencyBar(Currency currency, float width = 98);
};

class UIWorldCurrencies : public WorldUI {
public:
    UIWorldCurrencies();
};

}  // namespace tamlings
