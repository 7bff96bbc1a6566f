/*
 * Routes server messages into the game's records. A table pairs message types with functions that
 * write the data to an object in TamlingsGlobals, and fillRecords registers a listener for each
 * row. When a message arrives, its success flag and the row's evenFailed decide whether the
 * function runs.
 */
#include "tamlings/main/messages.h"
#include "core/console/Console.h"
#include "core/remote/WebCommandManager.h"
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

// The lambdas capture nothing, so they convert to plain function pointers and the table can be
// constexpr. They look up G::player and the others when a message arrives, not when the listener
// is registered.
static constexpr struct {
    const char* type;
    bool evenFailed;  // its data count whatever its success flag says
    void (*apply)(const Value& data);
} table[] = {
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
         // The first reward stays: another one is ignored until emailRewardObject is null again.
         if (G::emailRewardObject.isNull()) G::emailRewardObject = data;
     }},
};

void fillRecords(Object* owner) {
    // The listener keeps a reference to its row, which stays valid because the table is static.
    for (const auto& row : table)
        core::WebCommandManager::listen(row.type, owner, [&row](const core::WebCommandEvent& event) {
            if (event.success || row.evenFailed) row.apply(event.data);
        });
}

}  // namespace tamlings
