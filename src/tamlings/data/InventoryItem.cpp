/*
 * Reads items from full or compact server objects and keeps the player's inventory sorted. The
 * inventory merges each list into the items it has, with type and id together as the identity, so
 * holders of an item see its changes. When setItemCount uses up an item, its signalDepleted makes
 * the inventory drop it. Merging and dropping both end in sort, which tells the screens.
 */
#include "tamlings/data/InventoryItem.h"
#include <algorithm>
#include <tuple>
#include "tamlings/data/Stat.h"

namespace tamlings {

void InventoryItem::update(const Value& data) {
    data.read("type", "t", type);
    data.read("item_id", "id", "i", itemID);
    data.read("category", category);
    data.read("name", "title", "n", name);
    data.read("desc_long", descriptionLong);
    data.read("desc_short", "description", "d", descriptionShort);
    data.read("promotional_text", promotionalText);
    // The short key is tried only if the long one gave nothing.
    data.readFilled("sprite", sprite) || data.readFilled("s", sprite);
    data.readFilled("gift_sprite", giftSprite);
    // Goes straight to count_, so a 0 arriving here emits signalUpdated, not signalDepleted.
    data.read("item_count", "c", count_);
    data.read("position", position);
    data.read("min_level", "min_player_level", minPlayerLevel);
    data.read("level", "l", minTamlingLevel);
    data.read("minor_currency", minorCurrency);
    data.read("major_currency", majorCurrency);
    data.read("alt_currency", altCurrency);
    data.read("shop_item_id", shopItemID);
    data.read("category_id", categoryID);
    data.read("ability_id", abilityID);
    data.read("sku", sku);
    if (data.has("ability")) ability->update(data["ability"]);
    if (data.has("a")) effects = effectLines(data["a"]);

    // The long names say "yes", the short ones 1.
    if (data.has("world_usable"))
        isWorldUsable = data["world_usable"].toFlag();
    else
        data.read("w", isWorldUsable);
    if (data.has("fight_usable"))
        isFightUsable = data["fight_usable"].toFlag();
    else
        data.read("f", isFightUsable);
    if (data.has("consumable")) isConsumable = data["consumable"].toFlag();
    signalUpdated.emit();
}

// Exactly one signal follows: going from 2 to 1 emits signalUpdated, from 1 to 0 signalDepleted.
void InventoryItem::setItemCount(int32_t count) {
    count_ = count;
    (count > 0 ? signalUpdated : signalDepleted).emit();
}

void TamlingsPlayerInventory::updateFromArray(const Value& items, std::string_view category) {
    // An empty list changes nothing and emits no signal.
    if (items.items().empty()) return;
    for (Value data : items.items()) {
        std::string type;
        int32_t id = 0;
        if (!data.read("type", "t", type) || !data.read("item_id", "id", "i", id)) continue;
        if (!category.empty()) data.set("category", category);
        // Item 5 and avatar 5 are different things, so the id alone is not enough.
        const auto known =
            std::ranges::find_if(sorted_, [&](auto& i) { return i->itemID == id && i->type == type; });
        if (known != sorted_.end()) {
            // The extra Ref keeps the item alive during update, even if a listener takes it out of
            // the list.
            Ref<InventoryItem>(*known)->update(data);
            continue;
        }
        const Ref<InventoryItem> item = make<InventoryItem>(data);
        sorted_.push_back(item);
        // The raw pointer is only compared. A Ref captured here would let the item's own signal
        // keep the item alive.
        item->signalDepleted.once(this, [this, gone = item.get()] {
            std::erase_if(sorted_, [gone](auto& i) { return i == gone; });
            sort();
        });
    }
    sort();
}

std::vector<Ref<InventoryItem>> TamlingsPlayerInventory::filtered(std::string_view category) const {
    std::vector<Ref<InventoryItem>> found;
    std::ranges::copy_if(sorted_, std::back_inserter(found),
                         [&](auto& i) { return i->category == category; });
    return found;
}
void TamlingsPlayerInventory::sort() {
    // Comparing with > puts true before false and high before low: a world-usable item at position
    // 1 precedes another at position 9. Equal ones keep their order.
    std::ranges::stable_sort(sorted_, [](auto& a, auto& b) {
        return std::tie(a->isWorldUsable, a->position) > std::tie(b->isWorldUsable, b->position);
    });
    signalUpdated.emit();
}

}  // namespace tamlings
