/*
 * Opens screens when something asks for them: an event on the stage, a map through the action
 * "loadUI", the web page around the game, or a message from the server. Requests of the player
 * open a popup at once, while messages of the server wait in the NoticeQueue. Some screens need
 * more than show(): those with their own music silence the world, and those that may change the
 * team have the zone redrawn on closing. Gifts are shown when the tutorial is over and World::View
 * is not held, which is tested again after the server has answered.
 */
#include "tamlings/world/Screens.h"
#include "core/console/Console.h"
#include "core/remote/WebCommandManager.h"
#include "core/ui/popups/PopupWindowManager.h"
#include "platform/data/json.h"
#include "tamlings/data/TamlianNews.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/remote/TamlingsWebResponseType.h"
#include "tamlings/remote/send.h"
#include "tamlings/ui/ConversationManager.h"
#include "tamlings/ui/battlearena/UIBattleArena.h"
#include "tamlings/ui/battlearena/UIPlatinumArena.h"
#include "tamlings/ui/Purchaser.h"
#include "tamlings/ui/ask.h"
#include "tamlings/ui/conversation/ConversationFlashHandler.h"
#include "tamlings/ui/inventory/UIInventory.h"
#include "tamlings/ui/lorebook/UILoreBookPopupMain.h"
#include "tamlings/ui/party/PopupAcceptGiftsNew.h"
#include "tamlings/ui/party/UIDailySpin.h"
#include "tamlings/ui/party/UIParty.h"
#include "tamlings/ui/player/UIPlayer.h"
#include "tamlings/ui/popups/GenericPopup.h"
#include "tamlings/ui/popups/NoticeQueue.h"
#include "tamlings/ui/shop/UIShop.h"
#include "tamlings/ui/training/UITraining.h"
#include "tamlings/ui/world/UITravelAgency.h"
#include "tamlings/ui/training/UITrainers.h"
#include "tamlings/ui/world/duels.h"
#include "tamlings/world/Zoning.h"
#include "tamlings/world/zones.h"

namespace tamlings {
using core::PopupWindowManager;
using UI = TamlingsUIEvent;
using G = TamlingsGlobals;

// "Get More" inside the shop changes its tab, instead of opening another shop on top.
static void openShop(UIShop::Type type, const std::string& tab) {
    // Looks just at the topmost popup. A shop that is closing, or that cannot turn to this tab, is
    // not reused, and a new one opens.
    auto* const open = dynamic_cast<UIShop*>(PopupWindowManager::top());
    if (open && !open->closed() && open->turnTo(type, tab)) return;
    PopupWindowManager::addPopups(make<UIShop>(type, tab));
}

Screens::Screens(World& world, Zoning& zoning) : world_(world), zoning_(zoning) {
    // The events come through the stage, so they can be connected only once the world is on one.
    // The listeners for the server and the page do not need it.
    world.on(AddedToStage, this, [this] { openOnRequest(); });
    core::WebCommandManager::listen(
        TamlingsWebResponseType::DUEL_REQUEST, this, [](const core::WebCommandEvent& event) {
            if (event.success)
                NoticeQueue::add(NoticeQueue::Message,
                                 make<UIWorldPopupDuelChallenge>(make<TamlingsFriend>(event.data["friend"])));
        });
    world.actions["loadUI"] = [this](const auto&, const core::engine::EntityTrigger& trigger) {
        const std::string screen = trigger.actionData["name"].toText();
        // A map names its screen in plain text. requestOfMap() decides which names lead to a
        // request, and the rest end in the log.
        if (const Request* request = requestOfMap(screen))
            request->raise(*world_.stage());
        else
            core::Console::log("A map asks for a screen that it may not open: " + escapeHtml(screen));
    };
    listenToPage();
    core::WebCommandManager::listen(
        TamlingsWebResponseType::OPEN_POPUP, this, [](const core::WebCommandEvent& event) {
            if (event.success)
                NoticeQueue::add(NoticeQueue::Message,
                                 make<GenericPopup>(event.data["image"].toText(),
                                                    event.data["label"].toText(), event.data["js"].toText()));
        });
}
void Screens::openOnRequest() {
    // Ties each listener to this object and to the stage of the moment, so it must not be called
    // before AddedToStage.
    const auto on = [this](const auto& event, auto open) { world_.stage()->on(event, this, open); };
    on(UI::LOAD_TRAINING_UI, [this](UI::Dojo& event) {
        showSinging(make<UITraining>(G::player->tamlingsNew.tamlingByPMID(event.tamling), event.points));
    });
    on(UI::LOAD_TRAINERS_UI, [] { show(make<UITrainers>()); });
    // The same screen can be opened anywhere, but the zone shows the team just at home, so nothing
    // is redrawn elsewhere.
    on(UI::LOAD_CHANGE_TEAM_UI,
       [this] { showTeam(make<UIParty>(false, G::condenseVerticalUI), isAtHome()); });
    // Passes true without asking isAtHome(), so a changed team leads to a new drawing wherever
    // this is opened.
    on(UI::LOAD_HOUSE_UI, [this] { showTeam(make<UIParty>(), true); });
    on(UI::LOAD_PLAYER_UI, [](UI::Profile& e) { show(make<UIPlayer>(e.page)); });
    on(UI::LOAD_LORE_BOOK_UI, [](UI::Book& e) { show(make<UILoreBookPopupMain>(e.feats)); });
    on(UI::OPEN_INVENTORY, [] { show(make<UIInventory>()); });
    // An empty tab means that the caller does not mind which one, and the shop starts with buying.
    on(UI::LOAD_ITEM_SHOP_UI, [](UI::Shop& e) { openShop(UIShop::Items, e.tab.empty() ? "buy" : e.tab); });
    on(UI::LOAD_GIFT_SHOP_UI,
       [](UI::Shop& e) { openShop(UIShop::Tamlings, e.tab.empty() ? "tamlings" : e.tab); });
    on(UI::LOAD_RELIC_SHOP_UI, [] { openShop(UIShop::Relics, "buy"); });
    on(UI::LOAD_CURRENCY_SHOP_UI, [](UI::Shop& e) { openShop(UIShop::Currencies, e.tab); });
    on(UI::LOAD_BATTLE_ARENA_UI, [] { show(make<UIBattleArena>()); });
    on(UI::LOAD_VALOR_ARENA_UI, [] { show(make<UIPlatinumArena>()); });
    on(UI::LOAD_DAILY_ARENA_UI, [] { show(make<UIDailyArena>()); });
    on(UI::LOAD_TRAVEL_AGENCY_UI, [] { show(make<UITravelAgency>()); });
    on(UI::LOAD_DAILY_SPIN_UI, [] { show(make<UIDailySpin>()); });
    on(UI::LOAD_ACCEPT_GIFTS_UI, [this] { showGifts(); });
    on(UI::LOAD_NEWS_POPUP, [] {
        if (G::newsButtonInfo) ConversationFlashHandler::handleActions(G::newsButtonInfo->js);
    });
    on(UI::OPEN_GENERIC_POPUP,
       [](UI::PicturePopup& e) { show(make<GenericPopup>(e.image, e.label, e.actions, e.close)); });
    using Duel = TamlingsDuelEvent;  // with friends
    on(Duel::SEND_REQUEST, [](Duel& e) { show(make<UIWorldPopupDuelRequesting>(e.opponent)); });
    on(Duel::ACCEPT_REQUEST, [](Duel& e) { show(make<UIWorldPopupDuelRequesting>(e.opponent, true)); });
    // One member keeps the hold, so pausing does not add up: after two pauses a single resume is
    // enough. On a second pause the new hold is taken before the old one goes, so no sound slips
    // through between them.
    on(UI::PAUSE_WORLD_AUDIO, [this] { silence_ = silence(); });
    on(UI::RESUME_WORLD_AUDIO, [this] { silence_ = nullptr; });
}
// Listens to the web page around the game, if there is one.
void Screens::listenToPage() {
    Purchaser::addCommonCallbacks();
    Purchaser::addCallback("popupAcceptGifts", this, [this](const Value&) { showGifts(); });
    // The page sends its arguments as a list, and the tab is the first of them.
    Purchaser::addCallback("openCurrencyShop", this,
                           [](const Value& tab) { openShop(UIShop::Currencies, tab.at(0).toText()); });
    Purchaser::addCallback("openTamlingShop", this, [](const Value& tab) {
        openShop(UIShop::Tamlings, tab.at(0).toText("tamlings"));
    });
    Purchaser::addCallback("runFlashCommand", this, [](const Value& command) {
        ConversationFlashHandler::initiateFlash(command.at(0).toText());
    });
    Purchaser::addCallback("processMessages", this, [](const Value& messages) {
        core::WebCommandManager::processMessages(messages.at(0));
    });
}
void Screens::show(const Ref<core::PopupWindow>& screen) { PopupWindowManager::addPopups(screen); }
// The world stays silent as long as the returned hold is kept. A caller that drops the result ends
// the silence at once.
core::Hold Screens::silence() {
    core::Console::logTrace("Pause world audio");
    return world_.hold(World::Sound);
}
void Screens::showSinging(const Ref<core::PopupWindow>& screen) {
    // A conversation would otherwise go on under a screen that has its own music.
    ConversationManager::forceClose();
    // The listener has nothing to do; it exists to own the hold. When the screen closes, the
    // listener is used up, and the sound of the world returns with its end. It is connected before
    // show(), so that the closing cannot be missed.
    screen->signalClosed.once(this, [silence = silence()] {});
    show(screen);
}
// Keeps the order of the active Tamlings, so a team that was merely rearranged counts as changed
// too.
static std::vector<int32_t> team() {
    std::vector<int32_t> ids;
    for (const auto& tamling : G::player->tamlingsNew.active()) ids.push_back(tamling->playerTamlingID);
    return ids;
}
// A house with a host belongs to a friend and is not home. Between zones, when there is none, the
// answer is false.
bool Screens::isAtHome() const {
    return world_.zone() && TamlingsZones::isHouse(world_.zone()->mapId) && !world_.host;
}
void Screens::showTeam(const Ref<core::PopupWindow>& screen, bool teamIsSeen) {
    if (teamIsSeen)
        screen->signalClosed.once(this, [this, before = team()] {
            if (team() != before) zoning_.redecorate();
        });
    show(screen);
}

bool Screens::mayShowGifts() const { return G::completedTutorial && !world_.held(World::View); }
// Only while nothing else is open.
void Screens::showGifts() {
    // Saves the request if the gifts could not be shown anyway.
    if (!mayShowGifts()) return;
    ask(this, "/gift/counts/",
        {.failTitle = "Welcome Back",
         .ok =
             [this](const Value& data) {
                 // Tested again, as the player may have opened something or begun a scene while
                 // the server was answering.
                 if (mayShowGifts() && !PopupWindowManager::isOnScreen())
                     show(make<PopupAcceptGiftsNew>(data["channels"]));
             },
         .failed =
             [](const Value& data) {
                 if (data.isNull()) core::Console::logError("Failed to receive current gift count");
             },
         .old = true});
}
// Shows the friends' requests with which the social network has started the game.
void Screens::showRequests() {
    std::string ids = encodeSegment(G::request_ids_csv);
    // The path needs plain commas between the ids, but encoding changes them: "12,34" becomes
    // "12%2C34" and is turned back here. Other encoded characters stay encoded.
    for (size_t at = ids.find("%2C"); at != ids.npos; at = ids.find("%2C")) ids.replace(at, 3, ",");
    if (ids.empty()) return core::Console::log("Skipping requests check (no requests)");
    send(this,
         {.path = "/player_flash/requests/" + ids + "?signed_request=" + encodeSegment(G::signed_request),
          .ok =
              [this](const Value& data) {
                  // Without counts there is nothing to accept, so no empty popup appears.
                  if (data["channel_counts"].size() == 0) return;
                  // Waits for the next turn, and tests then whether gifts may be shown. Unlike
                  // showGifts(), it does not mind other popups, since it is meant to lie on top of
                  // them.
                  after(this, 0, [this, gifts = data["channel_counts"]] {  // above what greets the player
                      if (mayShowGifts()) show(make<PopupAcceptGiftsNew>(gifts));
                  });
              },
          .failed =
              [](const Value& data) {
                  core::Console::log("Error with Requests: " + escapeHtml(toJson(data)));
              }});
}

}  // namespace tamlings
