// A button with a price: the currency's sign and the number, in a given width. Blue ones cost real money.
//   auto buy = put(make<PurchaseButton>(Currency::Gold, 84), 122, 62);
//   buy->price = offer->price(Currency::Gold);
//   buy->on(Click, this, [this] { purchase(); });
// UIPurchaseButton has a text in front of the price, and is as wide as it needs to be.
#pragma once
#include "core/ui/buttons/UIBitmapButton.h"
#include "tamlings/data/Currency.h"

namespace tamlings {

class PurchaseButton : public core::UIBitmapButton {
public:
    explicit PurchaseButton(Currency currency, int width = 84, int height = 32, float size = 15);
    double price = 0;   // Credits: ten for a dollar
    std::string label;  // shown instead of the price: "Buy"

protected:
    void look(State state) override;

private:
    const Currency currency_;
    const int width_;
    const Ref<Picture> coin_;
    const Ref<core::Text> words_;
};

std::string priceText(double amount, Currency currency);  // "1,200"; credits in dollars: "3.00"
bool realMoney(Currency currency);                        // not a currency of the game

}  // namespace tamlings
