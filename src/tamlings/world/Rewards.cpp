/*
 * Turns rewards from the server into popups. Those the server sends by itself go through
 * onReward() into the NoticeQueue, except purchases, which are confirmed by a plain notice.
 * Wishes, chests and quests begin with an event on the stage, ask the server, and show their popup
 * directly through celebrate(). What has waited since the login is put into the queue by
 * checkInitialPopups().
 */
#include "tamlings/world/Rewards.h"
#include "core/remote/WebCommandManager.h"
#include "core/sound/SoundManager.h"
#include "core/ui/popups/PopupWindowManager.h"
#include "platform/text/markup.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/events/AppEvents.h"
#include "tamlings/remote/TamlingsWebResponseType.h"
#include "tamlings/remote/send.h"
#include "tamlings/data/RewardProcessor.h"
#include "tamlings/ui/ask.h"
#include "tamlings/ui/party/UIDailySpin.h"
#include "tamlings/ui/popups/NoticeQueue.h"
#include "tamlings/ui/popups/RewardPopupNew.h"
#include "tamlings/ui/world/UIWorldNews.h"
#include "tamlings/world/Zoning.h"

namespace tamlings {
using core::PopupWindowManager;
using G = TamlingsGlobals;

Rewards::Rewards(World& world, Zoning& zoning) : world_(world), zoning_(zoning) {
    core::WebCommandManager::listen(TamlingsWebResponseType::REWARD, this,
                                    [this](const core::WebCommandEvent& event) {
                                        // An answer that failed or brings no reward is passed over
                                        // without a word.
                                        if (event.success && event.data.has("reward"))
                                            onReward(event.data["reward"]);
                                    });
    // The stage exists from this event on, whereas the listener above needs none.
    world.on(AddedToStage, this, [this] {
        using UI = TamlingsUIEvent;
        Stage& stage = *world_.stage();
        stage.on(UI::MAKE_A_WISH, this, [this] { makeAWish(); });
        stage.on(UI::OPEN_PLATINUM_CHEST, this, [this] { openChest(); });
        stage.on(UI::CLAIM_QUEST_REWARD, this, [this] { claimQuest(); });
    });
}

// ---- sent by the server

static void confirmPurchase(const TamlingsReward& reward) {
    // Credits the reward here, as no RewardPopupNew is made for a purchase.
    processReward(reward);
    std::string name = reward.name;
    // The sentence brings its own exclamation mark: "Gold Pack!" becomes "Gold Pack was added to
    // your account!". Without a name that sentence is left out.
    if (name.ends_with('!')) name.pop_back();
    std::string text = "Transaction Successful";
    if (!name.empty())
        text +=
            "\n\n" + name + (reward.type == "tamling_gems" ? " were" : " was") + " added to your account!";
    notice(text, "Purchase Complete");
}
void Rewards::onReward(const Value& data) {
    const TamlingsReward reward(data);
    if (reward.purchase) return confirmPurchase(reward);
    // The server sends the new balance of these currencies itself, unless it says otherwise.
    static constexpr std::pair<std::string_view, const char*> currencies[] = {
        {"valor", "Enjoy your Platinum"},
        {"tamling_gems", "Enjoy your Tamling Gems"},
        {"gold", "Enjoy your Gold"},
        {"virtue", "Enjoy your Virtue"}};
    std::string message = "Bonus reward";
    bool process = true;
    // A match brings its own words and turns `process` off, so that the popup does not count the
    // currency a second time.
    for (const auto& [type, words] : currencies)
        if (reward.type == type) {
            message = words;
            process = false;
        }
    // Read after the loop, so that a message or updateUI from the server wins over the choice made
    // by type.
    data.read("message", message);
    data.read("updateUI", process);
    NoticeQueue::add(NoticeQueue::Message, make<RewardPopupNew>(reward, markup(message), process));
}

// ---- asked for by the player

static void celebrate(const Value& data, const char* message) {
    core::SoundManager::playSFX("/game/assets/sfx/world/wishing_well.mp3");
    // Not queued, since the player has just asked for it and waits for the result.
    PopupWindowManager::addPopups(make<RewardPopupNew>(TamlingsReward(data["reward"]), message));
}
void Rewards::makeAWish() {
    ask(this, "/player_flash/wish",
        {.failText = "An error occurred when making your wish.", .ok = [this](const Value& data) {
             celebrate(data, G::game == G::GAME_BRINDLE ? "The Wishing Well has granted you a reward!"
                                                        : "The Community Chest has granted you a reward!");
             // Redraws the zone once the wish is granted; a failed wish leaves it as it is.
             zoning_.redecorate();
         }});
}
void Rewards::openChest() {
    ask(this, "/player_flash/chest",
        {.failText = "An error occurred when opening the chest.",
         .ok = [](const Value& data) { celebrate(data, "Platinum has been bestowed upon you!"); }});
}
void Rewards::claimQuest() {
    ask(this, "/collector/claim",
        {.ok =
             [this](const Value& data) {
                 celebrate(data, "You have completed this quest!");
                 // Takes the Tamlings named in the answer out of the local list too, so that it
                 // agrees with the server.
                 G::player->tamlingsNew.deleteTamlings(data["player_tamling_ids"]);
                 send(this, {.path = "/quests/main"});  // the answer does not include changes to quests
             },
         .old = true,
         .logged = true});
}

// ---- waiting since the login

void Rewards::checkInitialPopups(bool beginner) {
    // The popups join the queue in the order of the calls: the daily spin, the news, then the
    // reward from the email.
    const auto tell = [](const Ref<core::PopupWindow>& popup) {
        NoticeQueue::add(NoticeQueue::Login, popup);
    };
    if (G::player->spinEnabled && !beginner) tell(make<UIDailySpin>());
    // The next news item is read for players who are no beginners, so a beginner does not use one
    // up unseen.
    if (!beginner)
        if (const auto news = G::tamlianNews->readNextNewsItem()) tell(make<UIWorldNewsPopup>(*news));
    // Beginners get as far as this too, because the reward of an email belongs to them already.
    if (!G::emailRewardObject.isObject()) return;
    // Emptied before it is shown, so a second call of this method returns above and does not offer
    // the same reward twice.
    const Value email = std::exchange(G::emailRewardObject, false);  // not null: another one does not count
    tell(make<RewardPopupNew>(TamlingsReward(email["reward"]), markup(email["text"].toText())));
}

}  // namespace tamlings
