// An item, and the player's inventory.
#pragma once
#include "tamlings/data/TamlingAbility.h"

namespace tamlings {

class InventoryItem : public Object {
public:
    explicit InventoryItem(const Value& data = {}) { update(data); }
    void update(const Value& data);

    std::string type = "n/a";  // "item", "tamling", "avatar", ...
    int32_t itemID = 0;
    std::string category = "n/a";  // the tab it stands in: "potion", "special", "relic", "other"
    std::string name = "n/a", descriptionLong = "n/a", descriptionShort = "n/a", promotionalText;
    std::string sprite = "/noURL", giftSprite = "/noURL";
    std::vector<std::string> effects;  // readable lines
    int32_t position = 0;              // the higher ones come first
    int32_t minPlayerLevel = 0, minTamlingLevel = 0;
    bool isWorldUsable = false, isFightUsable = false, isConsumable = false;
    int32_t minorCurrency = 0, majorCurrency = 0, altCurrency = 0;  // prices
    int32_t shopItemID = 0, categoryID = 0, abilityID = 0;
    std::string sku;  // of the store
    const Ref<TamlingAbility> ability = make<TamlingAbility>();
    bool usedInBattle = false;  // the battle remembers it here

    int32_t itemCount() const { return count_; }
    void setItemCount(int32_t count);  // the last one gone: signalDepleted
    Signal<> signalUpdated, signalDepleted;

private:
    int32_t count_ = 0;
};

// The inventory as its screen shows it. It holds an item until its last piece is used.
class TamlingsPlayerInventory : public Object {
public:
    void updateFromArray(const Value& items, std::string_view category = {});  // of one tab
    void clear() { sorted_.clear(); }  // before the server tells all of it anew
    std::vector<Ref<InventoryItem>> filtered(std::string_view category) const;
    const std::vector<Ref<InventoryItem>>& sorted() const { return sorted_; }  // usable in the world first
    Signal<> signalUpdated;

private:
    void sort();
    std::vector<Ref<InventoryItem>> sorted_;
};

}  // namespace tamlings
