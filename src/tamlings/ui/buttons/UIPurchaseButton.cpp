#include "tamlings/ui/buttons/UIPurchaseButton.h"
#include <cmath>
#include "tamlings/assets/icons.h"

namespace tamlings {

static std::string price(double amount, Currency currency) {
    if (currency != Currency::Credits) return " " + Value(amount).toText();
    char dollars[32];  // ten credits are one, and a part of one costs a whole one
    std::snprintf(dollars, sizeof dollars, "%.2f", std::ceil(amount / 10));
    return dollars;
}

UIPurchaseButton::UIPurchaseButton(const std::string& text, double amount, Currency currency, float fontSize,
                                   int height)
    : UILabelButtonNew(LIGHT_GREEN, 1, height, {}, fontSize),
      icon_(face->add(make<Picture>())),
      height_(height) {
    sounds = false;
    init(text, amount, currency);
}
void UIPurchaseButton::init(const std::string& text, double amount, Currency currency) {
    const bool dollars = currency == Currency::Credits || currency == Currency::Dollars;
    setType(dollars ? FACEBOOK : LIGHT_GREEN);
    icon_->bitmap = dollars ? nullptr : picture(currencyIcon(currency));
    label->text = text + price(amount, currency);
    label->maxWidth = 0;
    const float words = label->width(), icon = icon_->width();
    setSize(int(std::ceil(words + icon)) + 28, height_);
    label->x -= icon / 2;
    icon_->x = std::round(label->x + words / 2 + 1);
    icon_->y = std::round(label->y - icon_->height() / 2);
}

}  // namespace tamlings
