// For buttons that cost something: the price, and the player's balance.
//   TooltipManager::addSpecialTooltip(heal, [] {
//       return make<TooltipCurrencyBalance>(Currency::Platinum, 5, "Instant Heal for:");
//   });
#pragma once
#include "core/display/Panel.h"
#include "tamlings/data/Currency.h"

namespace tamlings {

class TooltipCurrencyBalance : public core::Panel {
public:
    explicit TooltipCurrencyBalance(Currency currency, int cost = 0,  // 0: only the balance
                                    std::string costText = "Purchase for:", bool showBalance = true);
};

}  // namespace tamlings
