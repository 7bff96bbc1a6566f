// An offer of a shop, or something of the player's that it would buy.
#pragma once
#include "tamlings/data/Currency.h"
#include "tamlings/data/records.h"

namespace tamlings {

class ShopItem : public Object {
public:
    explicit ShopItem(const Value& data = {});
    int32_t shopItemID = 0;  // in purchase commands
    int32_t id = 0;          // of the goods; in sell commands
    std::string type;        // "item", "relic", "tamling", "tamlingpack_inv", "special"
    std::string title, description, promotionalText;
    std::string sprite = "/noURL", spriteLarge = "/noURL", spriteAlt = "/noURL", avatar = "/noURL";
    std::vector<std::string> effects;  // readable lines
    int32_t level = 0, elementID = 0, position = 0;
    int32_t count = 0;      // that the player has
    uint32_t quantity = 0;  // in a bundle of a currency
    bool sellable = false;
    std::string game, shop;

    // 0: not for sale in this currency.
    int32_t price(Currency currency) const { return prices_[size_t(currency)]; }
    // What the player gets for it: half the price, rounded up.
    int32_t earnings(Currency currency) const { return price(currency) / 2 + price(currency) % 2; }
    double usdPrice = 0;  // in the store
    std::string productId;

private:
    friend class ShopItemInventory;
    int32_t prices_[size_t(Currency::None) + 1] = {};
};

class ShopItemInventory : public Object {
public:
    void updateFromArray(const Value& list);  // all of it anew
    Ref<ShopItem> shopItemByID(int32_t id) const { return findRecord(sorted_, &ShopItem::id, id); }
    void updateItemCountByID(int32_t id, int32_t count);  // 0: it goes
    void addPurchasedItem(const ShopItem& offer, int32_t count);
    const std::vector<Ref<ShopItem>>& sorted() const { return sorted_; }
    Signal<> signalUpdated;
    Signal<> signalDoubted;  // the answer to a purchase was lost: reload the inventory

private:
    std::vector<Ref<ShopItem>> sorted_;
};

}  // namespace tamlings
