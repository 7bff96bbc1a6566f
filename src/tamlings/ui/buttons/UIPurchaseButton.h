// A button with a text, a price and the currency's icon: "Heal Now 5". It is as wide as these need.
#pragma once
#include "tamlings/data/Currency.h"
#include "tamlings/ui/buttons/UILabelButtonNew.h"

namespace tamlings {

class UIPurchaseButton : public UILabelButtonNew {
public:
    UIPurchaseButton(const std::string& label, double amount, Currency currency, float fontSize = 16,
                     int height = 46);
    void init(const std::string& label, double amount, Currency currency);

private:
    const Ref<Picture> icon_;
    const int height_;
};

}  // namespace tamlings
