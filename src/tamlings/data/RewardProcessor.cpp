#include "tamlings/data/RewardProcessor.h"
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/data/TamlingsGlobals.h"

namespace tamlings {

void processReward(const TamlingsReward& reward) {
    for (const Currency c : {Currency::Gold, Currency::Platinum, Currency::Gems, Currency::TamlingGems})
        if (currencyOf(reward.type) == c) TamlingsGlobals::player->change(c, reward.count);
}

}  // namespace tamlings
