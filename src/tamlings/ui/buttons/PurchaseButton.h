// A price that can be paid: the currency's sign and the number, on a button of a given width. Blue costs real
// money.
//   auto buy = put(make<PurchaseButton>(Currency::Gold, 84), 122, 62);
//   buy->price = offer->price(Currency::Gold);
//   buy->on(Click, this, [this] { purchase(); });
// UIPurchaseButton has words before its price, and is as wide as they need.
#pragma once
#include "core/ui/buttons/UIBitmapButton.h"
#include "tamlings/data/Currency.h"

namespace tamlings {

class PurchaseButton : public core::UIBitmapButton {
public:
    explicit PurchaseButton(Currency currency, int width = 84, int height = 32, float size = 15);
    double price = 0;   // in credits for Credits: ten are a dollar
    std::string label;  // instead of the price: "Buy"

protected:
    void look(State state) override;

private:
    const Currency currency_;
    const int width_;
    const Ref<Picture> coin_;
    const Ref<core::Text> words_;
};

std::string priceText(double amount, Currency currency);  // "1,200"; credits in dollars: "3.00"
bool realMoney(Currency currency);                        // and none of the game's own currencies

}  // namespace tamlings
