// The server's prices for services. Goods in shops have their own.
#pragma once
#include <map>
#include "tamlings/tamlings.h"

namespace tamlings {

class PurchasePrices : public Object {
public:
    void update(const Value& data);

    // In platinum.
    int32_t completeHeal = 5;    // the whole team
    int32_t completeHealBA = 5;  // in the arena
    int32_t tamlingHeal = 1;     // one creature
    int32_t capture = 10;
    int32_t removeTrainer = 2;
    int32_t advancedTrain = 0;  // for each level gained
    int32_t talent = 0;
    std::map<int32_t, int32_t> talentUnlockPrices;  // by tier
    int32_t zonePrice(int32_t zone) const;          // 0: the last list has none
    int32_t houseWarp = 1, tamlipediaUnlock = 1, abilitySlot = 2, zone44 = 95, avatar = 0, enchant = 0,
            evolve = 0;
    int32_t trainEvo[3] = {}, evolveEvo[3] = {};

private:
    Value last_;
};

}  // namespace tamlings
