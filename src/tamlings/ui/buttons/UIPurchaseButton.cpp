/*
 * Lays out text, price and icon in a row and sizes the button to fit. The constructor starts with
 * a width of 1 and leaves the rest to init(), which can be called again for another price.
 */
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
    faded = 1;
    init(text, amount, currency);
}
void UIPurchaseButton::init(const std::string& text, double amount, Currency currency) {
    const bool dollars = realMoney(currency);
    setType(dollars ? FACEBOOK : LIGHT_GREEN);
    icon_->bitmap = dollars ? nullptr : picture(currencyInfo(currency).icon);
    if (!dollars) icon_->scaleX = icon_->scaleY = 1.6f * label->style.size / float(icon_->bitmap->height());
    label->text =
        text + (currency == Currency::Credits ? priceText(amount, currency) : " " + Value(amount).toText());
    // Lifts the limit that draw() set for the former width, so that the text is measured in full.
    label->maxWidth = 0;
    const float words = label->width(), coin = dollars ? 0 : icon_->width();
    const int width = int(std::ceil(words + coin)) + 28;
    setSize(width, height_);
    // Must follow setSize(), which centres the label by itself. Words of 80 and a coin of 20 give
    // a width of 128, the label's middle at 51.5 and the icon at 97.
    icon_->x = std::round((float(width) + words + 5 - coin) / 2);
    label->x = (float(width) - (dollars ? 0 : coin + 5)) / 2;
    icon_->y = std::round(label->y - icon_->height() / 2);
}

}  // namespace tamlings
