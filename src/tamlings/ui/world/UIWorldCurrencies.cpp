/*
 * Stacks one bar for each of three currencies at the top of the world view. A bar has the coin, a
 * number that follows the player's balance, and a green plus sign; a click on the bar opens the
 * shop for its currency.
 */
#include "tamlings/ui/world/UIWorldCurrencies.h"
#include "core/utils/format.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/ui/Purchaser.h"
#include "tamlings/ui/shop/UIShopCurrency.h"
#include "tamlings/ui/tooltip/TooltipManager.h"

namespace tamlings {

UIWorldCurrencyBar::UIWorldCurrencyBar(Currency currency, float width) {
    const std::string what = currencyInfo(currency).name;
    frame("ButtonBGDarkLightBlue", 0, 0, width, height);
    const auto coin = add(make<core::UIBitmapButton>(picture(currencyInfo(currency).icon)));
    // The height is read before scaling: a picture 58 high gets 0.5 and fills the bar's 29.
    coin->scaleX = coin->scaleY = height / coin->height();
    // The right edge lies at 18, just before the number at 20, whatever the coin's width. One that
    // is 32 wide starts at -14 and juts out of the frame.
    coin->x = 18 - coin->width();
    coin->hand = coin->sounds = false;
    TooltipManager::addTooltip(coin.get(), what);
    // Keeps only the currency and asks the player at each call, so the number is never a stored
    // copy.
    const auto balance = [currency] {
        return core::formatNumber(TamlingsGlobals::player->balance(currency));
    };
    // A paragraph shrinks its text to fit; a single line would cut the number off.
    paragraph("", 20, 14, width - 47, 13, White, Align::Left)->live = balance;
    put(make<UIWorldAddButtonGreen>(), width - 27, 4);
    TooltipManager::addTooltip(this, "Get More " + what);
    hand = true;
    on(Click, this, [currency] { Purchaser::openShop(currency); });
}

UIWorldCurrencies::UIWorldCurrencies() : WorldUI({0.5f, 0}, {280, 8}, {280, -29}) {
    float y = 0;
    for (Currency currency : {Currency::Platinum, Currency::TamlingGems, Currency::Gold}) {
        put(make<UIWorldCurrencyBar>(currency), 0, y);
        // The bars start at 0, 31 and 62, with a gap of 2 between them.
        y += UIWorldCurrencyBar::height + 2;
    }
}

}  // namespace tamlings
