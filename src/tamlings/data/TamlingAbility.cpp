/*
 * Fills abilities from the server's data and keeps a creature's collection by slot. For a list,
 * the ability known in a slot is refilled and an unknown slot gets a new one. Slots that the list
 * leaves out keep theirs.
 */
#include "tamlings/data/TamlingAbility.h"
#include <algorithm>

namespace tamlings {

void TamlingAbilityEnchant::update(const Value& data) {
    data.read("enchantable", enchantable);
    data.read("name", name);
    data.read("minor_currency", minorCurrency);
    data.read("credits", credits);
}

void TamlingAbility::update(const Value& data) {
    data.read("name", name);
    data.read("desc_short", descriptionShort);
    data.read("desc_long", "description", descriptionLong);
    data.read("ability_id", abilityID);
    data.read("element_id", "element", elementID);
    data.readFilled("icon", icon);
    // Leaves the bare file name: "a/b/hit.swf" becomes "hit.swf". Without a slash, npos + 1 is 0
    // and nothing is erased.
    if (data.readFilled("attack_swf", attackSWF)) attackSWF.erase(0, attackSWF.rfind('/') + 1);
    data.read("attack_class", attackClass);
    data.read("status_effect", statusEffect);
    data.read("target", target);
    data.read("base_dmg", baseDamage);
    data.read("accuracy", accuracy);
    data.read("enchanted", enchanted);
    data.read("level", level);
    data.read("slot", slot);
    data.read("max_charges", maxCharges);
    data.read("auto_equipped", autoEquipped);
    if (data.has("attributes")) attributes = data["attributes"];
    enchant.update(data["enchant"]);
    signalUpdated.emit();
}

void TamlingAbility::refill(const Value& data) {
    // Back to the defaults first, or facts of the slot's former ability would show through where
    // the new data is silent. The object itself stays, and so do Refs to it.
    AbilityFacts::operator=(AbilityFacts());
    update(data);
}

void TamlingAbilityCollection::updateFromArray(const std::vector<Value>& list) {
    for (const Value& data : list) {
        if (!data.has("slot")) continue;
        // If a slot comes twice in one list, the second entry finds the first and replaces its
        // facts.
        if (Ref<TamlingAbility> known = abilityBySlot(data["slot"].toInt()))
            known->refill(data);
        else
            sorted_.push_back(make<TamlingAbility>(data));
    }
    // New abilities were appended at the end; this restores the order, highest slot first.
    std::ranges::sort(sorted_, [](auto& a, auto& b) { return a->slot > b->slot; });
}
Ref<TamlingAbility> TamlingAbilityCollection::abilityBySlot(int32_t slot) const {
    return findRecord(sorted_, &TamlingAbility::slot, slot);
}

}  // namespace tamlings
