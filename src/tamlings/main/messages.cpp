#include "tamlings/main/messages.h"
#include "core/console/Console.h"
#include "tamlings/data/PurchasePrices.h"
#include "tamlings/data/TamlianNews.h"
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/data/Trainers.h"
#include "tamlings/data/GameConfig.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/remote/TamlingsWebResponseType.h"

namespace tamlings {

using G = TamlingsGlobals;
using namespace TamlingsWebResponseType;

static constexpr RecordMessage table[] = {
    {GAME_CONFIG, true, [](const Value& data) { G::config->update(data); }},
    {PLAYER, true, [](const Value& data) { G::player->update(data); }},
    {PLAYER_TEAM, true, [](const Value& data) { G::player->tamlingsNew.updateFromTeamArray(data); }},
    {PLAYER_VIRTUE, true, [](const Value& data) { G::player->updateVirtue(data); }},
    {PLAYER_TALENTS, false,
     [](const Value& data) {
         core::Console::log("Updating Talents");
         G::player->talents.update(data);
     }},
    {SPIN_REWARDS, false, [](const Value& data) { G::player->updateSpin(data); }},
    {FRIENDS, true, [](const Value& data) { G::friends->updateFromArray(data); }},
    {TRAINERS, false, [](const Value& data) { G::trainers->refill(data); }},
    {PRICES, true, [](const Value& data) { G::purchasePrices->update(data); }},
    {NEWS, true, [](const Value& data) { G::tamlianNews->updateFromArray(data); }},
    {NEWS_BUTTON, false, [](const Value& data) { G::newsButtonInfo.emplace(data); }},
    {EMAIL_REWARD, false,
     [](const Value& data) {
         if (G::emailRewardObject.isNull()) G::emailRewardObject = data;
     }},
};

std::span<const RecordMessage> recordMessages() { return table; }

void applyMessage(std::string_view type, bool success, const Value& data) {
    for (const RecordMessage& row : table)
        if (type == row.type && (success || row.evenFailed)) row.apply(data);
}

}  // namespace tamlings
