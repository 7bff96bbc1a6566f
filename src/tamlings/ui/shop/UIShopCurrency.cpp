/*
 * Shows one balance on a strip with its coin, and opens the shop for that currency on a click. A
 * currency that cannot be bought here stops halfway through the constructor and remains a plain
 * display.
 */
#include "tamlings/ui/shop/UIShopCurrency.h"
#include "core/utils/format.h"
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/ui/Purchaser.h"
#include "tamlings/ui/tooltip/TooltipManager.h"

namespace tamlings {

UIShopCurrency::UIShopCurrency(Currency currency, float width) {
    frame("ShopCurrencyBG", 21, 0, width - 18, 30);
    const auto coin = add(make<core::UIBitmapButton>(picture(currencyInfo(currency).icon)));
    // The coin has a tooltip but no click of its own, so it does not pose as a button.
    coin->hand = coin->sounds = false;
    TooltipManager::addTooltip(coin.get(), currencyInfo(currency).name, TooltipManager::Above);
    // Reads the balance when called rather than keeping a number from construction.
    const auto balance = [currency] {
        return core::formatNumber(TamlingsGlobals::player->balance(currency));
    };
    text(balance, 35, 15, 12, White, Align::Left)->maxWidth = width - 60;

    // Only the web page around the game sells these.
    if ((currency == Currency::Gems || currency == Currency::Credits) && !Purchaser::page) return;
    // Gems get no plus sign, yet the strip still takes clicks.
    if (currency != Currency::Gems) {
        auto more = put(make<UIWorldAddButtonGreen>(), width - 24, 4);
        TooltipManager::addTooltip(more.get(), "Get More");
    }
    hand = true;
    on(Click, this, [currency] { Purchaser::openShop(currency); });
}

UIWorldAddButtonGreen::UIWorldAddButtonGreen() : UIBitmapButton(picture("WorldPlusGreenUp")) {
    setPicture(picture("WorldPlusGreenUp"), nullptr, picture("WorldPlusGreenDown"));
    sounds = false;
}
void UIWorldAddButtonGreen::look(State state) {
    UIBitmapButton::look(state);
    // Comes after the base class's look so that this colour has the last word.
    body->color = state == State::Down ? bright : ColorTransform{};  // as under the pointer
}

}  // namespace tamlings
