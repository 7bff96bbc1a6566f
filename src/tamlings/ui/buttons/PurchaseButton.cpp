/*
 * Formats prices, and draws a button with coin and number centred as one group. The currency
 * settles frame and coin once, in the constructor, while look() reads label and price anew on each
 * run.
 */
#include "tamlings/ui/buttons/PurchaseButton.h"
#include <cmath>
#include "core/utils/format.h"

namespace tamlings {

std::string priceText(double amount, Currency currency) {
    if (currency == Currency::Dollars) return Value(amount).toText();
    if (currency != Currency::Credits) return core::formatNumber(std::lround(amount));
    char dollars[32];  // ten credits are one dollar; prices are whole dollars
    // Rounds up to whole dollars: 25 credits are 2.5 dollars and give "3.00".
    std::snprintf(dollars, sizeof dollars, "%.2f", std::ceil(amount / 10));
    return dollars;
}

bool realMoney(Currency currency) { return currency == Currency::Credits || currency == Currency::Dollars; }

PurchaseButton::PurchaseButton(Currency currency, int width, int height, float size)
    : UIBitmapButton(realMoney(currency) ? "ButtonBGFacebook" : "ButtonBGLightGreen", width, height),
      currency_(currency),
      width_(width),
      coin_(face->add(make<Picture>())),
      words_(face->text("", 0, float(height) / 2 - 2, size, White)) {
    // Without a bitmap the coin stays hidden in look().
    if (realMoney(currency)) return;
    coin_->bitmap = picture(currencyInfo(currency).icon);
    coin_->scaleX = coin_->scaleY = 1.5f * size / float(coin_->bitmap->height());
}
void PurchaseButton::look(State state) {
    words_->text = label;
    if (label.empty()) words_->text = (realMoney(currency_) ? "$" : "") + priceText(price, currency_);
    coin_->visible = coin_->bitmap && label.empty();
    const float coin = coin_->visible ? coin_->width() + 6 : 0;
    words_->maxWidth = float(width_) - coin - 12;
    // Centres coin, gap and words together. With a width of 84, a coin of 20 plus 6 and words of
    // 30, left is 14, and the words are centred at 55.
    const float words = words_->width(), left = std::round((float(width_) - coin - words) / 2);
    coin_->x = left;
    coin_->y = std::round(words_->y - coin_->height() / 2);
    words_->x = left + coin + words / 2;
    UIBitmapButton::look(state);
}

}  // namespace tamlings
