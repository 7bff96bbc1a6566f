/*
 * Stacks up to two lines, a cost and the player's balance, each made of words, a coin and a
 * number. The balance is read once, when the tooltip is made.
 */
#include "tamlings/ui/tooltip/TooltipCurrencyBalance.h"
#include "core/utils/format.h"
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/ui/tooltip/TooltipManager.h"

namespace tamlings {

TooltipCurrencyBalance::TooltipCurrencyBalance(Currency currency, int cost, std::string costText,
                                               bool showBalance) {
    float y = 0;
    const auto line = [&](std::string words, int amount) {
        const TextStyle style{.size = 14, .color = TooltipManager::letters};
        auto label = put(make<core::Text>(std::move(words), style), 0, y);
        const float x = label->width() + 7;
        auto coin = icon(currencyInfo(currency).icon, x, y - 10, core::Corner);
        // Makes the coin 20 high, so one of 40 is halved. Its top at y - 10 then centres it on the
        // line.
        coin->scaleX = coin->scaleY = 20 / coin->height();
        put(make<core::Text>(core::formatNumber(amount), style), x + coin->width() + 4, y);
        y += 23;
    };
    // Without a cost, the balance moves up to the first line.
    if (cost > 0) line(std::move(costText), cost);
    if (showBalance) line("Current Balance:", TamlingsGlobals::player->balance(currency));
}

}  // namespace tamlings
