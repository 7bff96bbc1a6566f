#include "tamlings/ui/buttons/UIPurchaseButton.h"
#include <cmath>
#include "tamlings/ui/buttons/PurchaseButton.h"

namespace tamlings {

UIPurchaseButton::UIPurchaseButton(const std::string& text, double amount, Currency currency, float fontSize,
                                   int height)
    : UILabelButtonNew(LIGHT_GREEN, 1, height, {}, fontSize),
      icon_(face->add(make<Picture>())),
      height_(height) {
    sounds = false;
    init(text, amount, currency);
}
void UIPurchaseButton::init(const std::string& text, double amount, Currency currency) {
    const bool dollars = realMoney(currency);
    setType(dollars ? FACEBOOK : LIGHT_GREEN);
    icon_->bitmap = dollars ? nullptr : picture(currencyInfo(currency).icon);
    if (!dollars) icon_->scaleX = icon_->scaleY = 1.6f * label->style.size / float(icon_->bitmap->height());
    label->text = text + (currency == Currency::Credits ? "" : " ") + priceText(amount, currency);
    label->maxWidth = 0;
    const float words = label->width(), coin = dollars ? 0 : icon_->width() + 3;
    const int width = int(std::ceil(words + coin)) + 28;
    setSize(width, height_);
    label->x = (float(width) - coin) / 2;
    icon_->x = std::round(label->x + words / 2 + 3);
    icon_->y = std::round(label->y - icon_->height() / 2);
}

}  // namespace tamlings
