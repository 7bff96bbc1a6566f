/*
 * Chooses one of the player's Tamlings, fetches an offer to evolve it and shows that offer in a
 * popup. When the page reports an order for the same Tamling, the order is looked up, the Tamling
 * gets its new name and picture, and the results are shown while other notices are held back. Both
 * the end of that popup and a failed lookup lead to finish(), which clears the state for the next
 * offer.
 */
#include "tamlings/world/EvolveOffer.h"
#include "core/remote/WebCommandManager.h"
#include "core/ui/popups/PopupWindowManager.h"
#include "tamlings/data/GameConfig.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/data/TrainingResultsNew.h"
#include "tamlings/remote/TamlingsWebResponseType.h"
#include "tamlings/remote/paths.h"
#include "tamlings/remote/send.h"
#include "tamlings/ui/Purchaser.h"
#include "tamlings/ui/ask.h"
#include "tamlings/ui/popups/EvolvePromo.h"
#include "tamlings/ui/training/results.h"

namespace tamlings {
using G = TamlingsGlobals;

EvolveOffer::EvolveOffer(World& world) : world_(world) {
    // The web page around the game sells it, and calls back with the number of the order.
    Purchaser::addCallback("tamlingEvolved", this, [this](const Value& arguments) {
        // The first value is the Tamling's ID and the second the order. Calls about another
        // Tamling, or with fewer than two values, are dropped.
        const std::vector<Value> told = arguments.values();
        if (tamling_ && told.size() > 1 && told[0].toInt() == tamling_->playerTamlingID)
            evolved(told[1].toText());
    });
    core::WebCommandManager::listen(
        TamlingsWebResponseType::TRAINING_INFO, this, [this](const core::WebCommandEvent& event) {
            const Value& news = event.data["tamling"];
            if (tamling_ && news["player_tamling_id"].toInt() == tamling_->playerTamlingID) news_ = news;
        });
}

void EvolveOffer::askForOne() {
    // With levels 12, 30 and 18 and a last evolution level of 30, this picks the 18. Between equal
    // levels the first one stays.
    for (const auto& t : G::player->tamlingsNew.active())
        if (t->level < G::config->tamlingLastEvoLevel && (!tamling_ || t->level > tamling_->level))
            tamling_ = t;
    if (!tamling_) return;
    send(this,
         {.path = commandPath("/promo_flash/evolve", {tamling_->playerTamlingID}),
          .ok = [](const Value& offer) { core::PopupWindowManager::addPopups(make<EvolvePromo>(offer)); }});
}

void EvolveOffer::evolved(const std::string& order) {
    if (std::exchange(ordered_, true)) return;  // the page may call twice
    ask(this, commandPath("/purchase/order", {order}),
        {.failText = "An error occurred when attempting to train this Tamling. Please try again.",
         .ok =
             [this](const Value& data) {
                 const TrainingResultsNew results(data);
                 quiet_ = world_.hold(World::Notices);
                 tamling_->update(Value()
                                      .set("next_evolution_avatar", results.spriteAvatar)
                                      .set("next_evolution_name", results.evolutionName));
                 core::PopupWindowManager::addPopups(trainingResults(tamling_, results, Growth::Evolve), this,
                                                     [this] { finish(); });
             },
         .failed = [this](const Value&) { finish(); },
         .logged = true});
}
void EvolveOffer::finish() {
    // Applied after the update from the results, so where both set a field the server's message
    // wins. It needs tamling_, which is therefore cleared later.
    if (news_.isObject()) tamling_->update(news_);
    news_ = {};
    tamling_ = nullptr;
    ordered_ = false;
    // Released last, so that whatever waits for notices finds the offer already cleared.
    quiet_ = nullptr;
}

}  // namespace tamlings
