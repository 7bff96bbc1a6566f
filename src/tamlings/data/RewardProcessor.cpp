/*
 * Books a won reward on the player's balance if it is one of four currencies; another type changes
 * nothing and returns null.
 */
#include "tamlings/data/RewardProcessor.h"
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/data/TamlingsGlobals.h"

namespace tamlings {

Ref<Object> processReward(const TamlingsReward& reward) {
    const Currency won = currencyOf(reward.type);
    for (const Currency given : {Currency::Gold, Currency::Platinum, Currency::Gems, Currency::TamlingGems})
        if (won == given) return TamlingsGlobals::player->change(won, reward.count);
    return nullptr;
}

}  // namespace tamlings
