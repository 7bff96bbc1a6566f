/*
 * Takes the server's price list into named fields and keeps the list itself, from which zonePrice
 * later looks up a zone by its number. Talent unlock prices are merged instead: a tier that a
 * later list leaves out or sends as null keeps its former price, as the map isn't cleared.
 */
#include "tamlings/data/PurchasePrices.h"
#include <charconv>
#include "core/console/Console.h"

namespace tamlings {

void PurchasePrices::update(const Value& data) {
    last_ = data;
    data.read("complete_heal", completeHeal);
    data.read("complete_heal_ba", completeHealBA);
    data.read("tamling_heal", tamlingHeal);
    data.read("capture", capture);
    data.read("remove_trainer", removeTrainer);
    data.read("advanced_train", advancedTrain);
    data.read("talent", talent);
    data.read("house_warp", houseWarp);
    data.read("tamlipedia_unlock", tamlipediaUnlock);
    data.read("ability_slot", abilitySlot);
    data.read("44.zone", zone44);
    data.read("avatar", avatar);
    data.read("enchant", enchant);
    data.read("evolve", evolve);
    data.read("train_evo1", trainEvo[0]);
    data.read("train_evo2", trainEvo[1]);
    data.read("train_evo3", trainEvo[2]);
    data.read("evolve_evo1", evolveEvo[0]);
    data.read("evolve_evo2", evolveEvo[1]);
    data.read("evolve_evo3", evolveEvo[2]);

    constexpr int highestTier = 100;  // beyond it a name is nonsense
    for (const auto& [key, hash, price] : data.members()) {
        if (price.isNull() || key.find("talent_unlock_") == key.npos) continue;
        int tier = -1;
        // The tier is the number after the last underscore: "talent_unlock_3" gives 3. Without
        // digits there from_chars fails and the entry is skipped.
        const char* digits = key.data() + key.rfind('_') + 1;
        if (std::from_chars(digits, key.data() + key.size(), tier).ec == std::errc() && tier >= 0 &&
            tier <= highestTier)
            talentUnlockPrices[tier] = price.toInt();
    }
    std::string tiers;
    int next = 0;
    for (const auto& [tier, price] : talentUnlockPrices) {
        // A missing tier leaves its place empty: prices 5 and 9 for tiers 1 and 3 give ",5,,9".
        // The map runs upwards from 0 or more, so the difference can't be negative.
        tiers.append(size_t(tier - next), ',');
        tiers += std::to_string(price);
        next = tier;
    }
    core::Console::log(tiers);
}

int32_t PurchasePrices::zonePrice(int32_t zone) const {
    return last_.at(std::to_string(zone) + ".zone").toInt();
}

}  // namespace tamlings
