/*
 * Builds shop records from the server's data and keeps the player's inventory as a list of them.
 * The list is either replaced whole or changed at one record, found by the id of the goods, and
 * signalUpdated follows the change.
 */
#include "tamlings/data/ShopItem.h"
#include <algorithm>
#include "platform/text/letters.h"
#include "tamlings/data/Stat.h"

namespace tamlings {

ShopItem::ShopItem(const Value& data) {
    data.read("shop_item_id", shopItemID);
    data.read("id", "i", id);
    data.read("type", "t", type);
    data.read("title", "n", title);
    data.read("description", "d", description);
    data.read("promotional_text", promotionalText);
    data.read("sprite", "s", sprite);
    data.read("sprite_large", "sl", spriteLarge);
    data.read("sprite_alt", "sa", spriteAlt);
    data.read("avatar", avatar);
    data.read("level", "l", level);
    data.read("element_id", elementID);
    data.read("position", position);
    data.read("count", "c", count);
    if (data.has("quantity")) quantity = uint32_t(data["quantity"].toLong());
    data.read("sellable", sellable);
    data.read("game", game);
    data.read("shop", shop);
    // Entries from Dollars on stay 0 here; the dollar price goes to usdPrice, which can hold
    // cents.
    for (int c = 0; c < int(Currency::Dollars); ++c)
        data.read(currencyInfo(Currency(c)).key, currencyInfo(Currency(c)).brief, prices_[c]);
    data.read("usd", usdPrice);
    data.read("product_id", productId);

    const Value& attributes = data["attributes"];
    if (type == "relic") effects = effectLines(attributes);
    if (type == "tamling")  // words instead of numbers: "Speed: HIGH"
        for (const auto& [key, hash, value] : attributes.members())
            if (const int stat = statOf(key); stat >= 0)
                effects.push_back(std::string(STATS[stat].name) + ": " + upperCase(value.toText()));
}

void ShopItemInventory::updateFromArray(const Value& list) {
    // The records are made anew, so a Ref taken earlier no longer belongs to the list and misses
    // later changes.
    sorted_.clear();
    for (const Value& data : list.items()) sorted_.push_back(make<ShopItem>(data));
    signalUpdated.emit();
}

void ShopItemInventory::updateItemCountByID(int32_t id, int32_t count) {
    const Ref<ShopItem> item = shopItemByID(id);
    if (!item) return;
    item->count = count;
    // The count is set before the record goes, so whoever still holds it sees that nothing is
    // left.
    if (count <= 0) std::erase(sorted_, item);
    signalUpdated.emit();
}

void ShopItemInventory::addPurchasedItem(const ShopItem& offer, int32_t count) {
    Ref<ShopItem> item = shopItemByID(offer.id);
    if (!item) {
        item = make<ShopItem>();
        sorted_.push_back(item);
        item->id = offer.id;
        item->type = offer.type;
        item->title = offer.title;
        item->description = offer.description;
        item->sprite = offer.sprite;
        item->level = offer.level;
        // The other currencies stay at 0. What the player gets on selling derives from these two:
        // a price of 5 earns 2 + 1 = 3.
        for (Currency c : {Currency::Gold, Currency::TamlingGems}) item->prices_[size_t(c)] = offer.price(c);
        // Sorts the whole list by id, and only when a record was added; updateFromArray leaves the
        // server's order.
        std::ranges::stable_sort(sorted_, [](auto& a, auto& b) { return a->id < b->id; });
    }
    item->count += count;
    signalUpdated.emit();
}

}  // namespace tamlings
