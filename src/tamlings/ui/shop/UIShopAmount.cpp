/*
 * Lets the player pick an amount, then buys or sells that many of one item. The stepper feeds
 * total(), which serves both the text and the deal. buy() and sell() fix the amount and the total
 * at the click and send the request in the player's name. Only a successful answer changes the
 * balance and the inventory here, and it closes the window if that still exists.
 */
#include "tamlings/ui/shop/UIShopAmount.h"
#include <algorithm>
#include "core/utils/format.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/remote/paths.h"
#include "tamlings/ui/ask.h"
#include "tamlings/ui/creatures/ItemTile.h"
#include "tamlings/ui/tooltip/TooltipCurrencyBalance.h"
#include "tamlings/ui/tooltip/TooltipManager.h"

namespace tamlings {
using G = TamlingsGlobals;

UIShopAmount::UIShopAmount(const Ref<ShopItem>& item, Currency currency, const Ref<ShopItemInventory>& owned,
                           bool sell, const char* what)
    : ScreenWindow((sell ? "Sell " : "Buy ") + std::string(what), 304, 282, {.letters = 18, .tabWidth = 130}),
      item_(item),
      currency_(currency),
      owned_(owned),
      selling_(sell) {
    plain(std::string("How many would you like to ") + (sell ? "sell" : "buy") + "?", 152, 72, 18, Ink,
          Align::Center, 190);
    put(make<ItemTile>(), 58, 131)->path = item->sprite;
    // A count of 0 would put the upper limit below the lower one, so it is raised to 1. Purchases
    // go up to 99.
    amount_ = put(make<Stepper>(1, sell ? std::max(1, item->count) : 99), 180, 102);
    total_ = text(
        [this] {
            return std::string("Total ") + (selling_ ? "earnings: " : "cost: ") + core::formatNumber(total());
        },
        140, 239, 16, 0xffc3d3e0);
    total_->maxWidth = 230;
    // The x of 0 is provisional: paint() moves the coin.
    coin_ = icon(currencyInfo(currency).icon, 0, 239, core::Middle, 0.75f);
    const auto button = put(
        make<UILabelButtonNew>(UILabelButtonNew::LIGHT_GREEN, 160, 54, sell ? "Sell" : "Buy", 26.f), 72, 256);
    // The parameter sell hides the method of that name, hence this->.
    button->on(Click, this, [this] { selling_ ? this->sell() : buy(); });
    if (!sell)
        TooltipManager::addSpecialTooltip(button.get(),
                                          [currency] { return make<TooltipCurrencyBalance>(currency); });
    else  // all may have been sold, and only the answer lost
        owned->signalUpdated.add(this, [this] {
            if (!owned_->shopItemByID(item_->id)) close();
        });
}
void UIShopAmount::paint(Recorder& recorder) {
    // The width of the total changes with the amount, so the coin is placed anew before each
    // painting. With the text at 140 and 100 wide, it goes to 198.
    coin_->x = total_->x + total_->width() / 2 + 8;
    ScreenWindow::paint(recorder);
}

int32_t UIShopAmount::total() const {
    // Multiplied in 64 bits and capped afterwards: 99 pieces at 50,000,000 make 4,950,000,000,
    // which becomes 2,147,483,647.
    const int64_t each = selling_ ? item_->earnings(currency_) : item_->price(currency_);
    return int32_t(std::min<int64_t>(each * amount_->value(), INT32_MAX));
}

// Belongs to the player, so that the answer counts even if this window has closed. If the answer is lost,
// only the server knows what the player has now.
static Fn<void(const Value&)> doubt(const Ref<ShopItemInventory>& owned) {
    return [owned](const Value& answer) {
        // A failure that does bring an answer is no reason for doubt, and nothing is emitted.
        if (answer.isNull()) owned->signalDoubted.emit();
    };
}
// "Small Potions", "Meadow Boxes", "Scrolls of Splashing", "Berries"
static std::string plural(std::string title) {
    // Only the part before " of " is inflected. In "Scroll of Splashing" end is 6, so the "s" goes
    // in after "Scroll". Without " of ", find() gives npos and min() makes it the end of the
    // title.
    const size_t end = std::min(title.find(" of "), title.size());
    const std::string_view word(title.data(), end);
    const auto ends = [word](const char* with) { return word.ends_with(with); };
    // "ss" is tested before the single "s" below, or "Glass" would pass for a plural. The view
    // points into title, so all tests must come before the insertion.
    if (ends("ss") || ends("x") || ends("ch") || ends("sh")) return title.insert(end, "es");
    return ends("s") ? title : title.insert(end, "s");
}
void UIShopAmount::buy() {
    // Taken once, so that the request and the later booking agree even if the stepper moves in
    // between.
    const int32_t many = amount_->value(), cost = total();
    // Keeps its own references to the item and the inventory, but only a weak one to the window,
    // which may be gone when the answer comes.
    const auto bought = [=, item = item_, currency = currency_, owned = owned_,
                         window = Weak<UIShopAmount>(this)](const Value&) {
        G::player->change(currency, -cost);
        owned->addPurchasedItem(*item, many);
        notice(std::to_string(many) + " " +
                   (many == 1 ? item->title + " has" : plural(item->title) + " have") +
                   " been added to your inventory.",
               "Purchase Successful");
        if (window) window.get()->close();
    };
    // Carries the amount but not the total. A purchase names the offer by shopItemID, a sale names
    // the item by id.
    const std::string path =
        commandPath("/shop/purchase", {item_->shopItemID, currencyInfo(currency_).path, many});
    spend(
        currency_, cost,
        std::string("You do not have enough ") + currencyInfo(currency_).name + " to complete this purchase.",
        [=, this] {
            ask(G::player.get(), path,
                {.lock = this,
                 .failText = "An error occurred when attempting to make this purchase.",
                 .ok = bought,
                 .failed = doubt(owned_),
                 .logged = true});
        });
}
void UIShopAmount::sell() {
    const int32_t many = amount_->value(), earned = total();
    const auto sold = [=, item = item_, currency = currency_, owned = owned_,
                       window = Weak<UIShopAmount>(this)](const Value&) {
        G::player->change(currency, earned);
        // Subtracts from the count at the time of the answer, not at the click: 5 left and 2 sold
        // gives 3. An item no longer in the inventory is skipped.
        if (const auto left = owned->shopItemByID(item->id))  // fewer than before if an answer was lost
            owned->updateItemCountByID(item->id, left->count - many);
        if (window) window.get()->close();
    };
    ask(G::player.get(), commandPath("/shop/sell", {item_->id, many}),
        {.lock = this,
         .failText = "An error occurred when attempting to sell " + item_->title,
         .ok = sold,
         .failed = doubt(owned_),
         .logged = true});
}

}  // namespace tamlings
