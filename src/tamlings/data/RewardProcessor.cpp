#include "tamlings/data/RewardProcessor.h"
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/data/TamlingsGlobals.h"

namespace tamlings {

Ref<Object> processReward(const TamlingsReward& reward) {
    for (const Currency c : {Currency::Gold, Currency::Platinum, Currency::Gems, Currency::TamlingGems})
        if (currencyOf(reward.type) == c) return TamlingsGlobals::player->change(c, reward.count);
    return nullptr;
}

}  // namespace tamlings
