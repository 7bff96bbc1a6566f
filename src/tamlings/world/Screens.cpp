#include "tamlings/world/Screens.h"
#include "core/console/Console.h"
#include "core/remote/WebCommandManager.h"
#include "core/ui/popups/PopupWindowManager.h"
#include "tamlings/data/TamlianNews.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/remote/TamlingsWebResponseType.h"
#include "tamlings/ui/ask.h"
#include "tamlings/ui/conversation/ConversationFlashHandler.h"
#include "tamlings/ui/popups/GenericPopup.h"
#include "tamlings/world/Zoning.h"
#include "tamlings/world/zones.h"

namespace tamlings {
using core::PopupWindowManager;
using UI = TamlingsUIEvent;
using G = TamlingsGlobals;

struct Screens::Row {
    const UI::Type& event;
    void (*open)(Screens& world, const UI& e);
};
// A new screen replaces the line of its event:
//     {UI::LOAD_TRAINING_UI, [](auto&, auto&) { PopupWindowManager::addPopups(make<UITraining>()); }},
const Screens::Row Screens::rows[] = {
    {UI::LOAD_TRAINING_UI, [](auto& s, auto&) { s.notThere("Training"); }},
    {UI::LOAD_TRAINERS_UI, [](auto& s, auto&) { s.notThere("Trainers"); }},
    {UI::LOAD_CHANGE_TEAM_UI, [](auto& s, auto&) { s.notThere("Team"); }},
    {UI::LOAD_HOUSE_UI, [](auto& s, auto&) { s.notThere("Team"); }},
    {UI::LOAD_PLAYER_UI, [](auto& s, auto&) { s.notThere("Profile"); }},
    {UI::LOAD_LORE_BOOK_UI, [](auto& s, auto&) { s.notThere("Tamlipedia"); }},
    {UI::OPEN_INVENTORY, [](auto& s, auto&) { s.notThere("Inventory"); }},
    {UI::LOAD_ITEM_SHOP_UI, [](auto& s, auto&) { s.notThere("Items"); }},
    {UI::LOAD_GIFT_SHOP_UI, [](auto& s, auto&) { s.notThere("Tamlings"); }},
    {UI::LOAD_RELIC_SHOP_UI, [](auto& s, auto&) { s.notThere("Relics"); }},
    {UI::LOAD_CURRENCY_SHOP_UI, [](auto& s, auto&) { s.notThere("Platinum"); }},
    {UI::LOAD_BATTLE_ARENA_UI, [](auto& s, auto&) { s.notThere("Arena"); }},
    {UI::LOAD_VALOR_ARENA_UI, [](auto& s, auto&) { s.notThere("Platinum Arena"); }},
    {UI::LOAD_DAILY_ARENA_UI, [](auto& s, auto&) { s.notThere("Daily Arena"); }},
    {UI::LOAD_TRAVEL_AGENCY_UI, [](auto& s, auto&) { s.notThere("Travel"); }},
    {UI::LOAD_DAILY_SPIN_UI, [](auto& s, auto&) { s.notThere("Daily Spin"); }},
    {UI::LOAD_SPECIAL_SHOP_UI, [](auto&, auto&) {}},  // has never been built
    {UI::LOAD_NEWS_POPUP,
     [](auto&, auto&) {
         if (G::newsButtonInfo) ConversationFlashHandler::handleActions(G::newsButtonInfo->js);
     }},
    {UI::OPEN_GENERIC_POPUP,
     [](auto&, auto& e) {
         PopupWindowManager::addPopups(make<GenericPopup>(e.image, e.label, e.actions, e.close));
     }},
    {UI::PAUSE_WORLD_AUDIO, [](auto& s, auto&) { s.silence_ = s.world_.hold(World::Sound); }},
    {UI::RESUME_WORLD_AUDIO, [](auto& s, auto&) { s.silence_ = nullptr; }},
};

Screens::Screens(World& world, Zoning& zoning) : world_(world), zoning_(zoning) {
    world.on(AddedToStage, this, [this] {
        for (const Row& row : rows)
            world_.stage()->on(row.event, this, [this, &row](UI& e) { row.open(*this, e); });
    });
    world.actions["loadUI"] = [this](const auto&, const core::engine::EntityTrigger& t) {
        const std::string screen = t.actionData["name"].toText();
        if (const UI::Type* event = UI::ofMap(screen))
            world_.stage()->emit(*event, UI());
        else
            core::Console::log("A map asks for a screen that it may not open: " + escapeHtml(screen));
    };
    core::WebCommandManager::listen(
        TamlingsWebResponseType::OPEN_POPUP, this, [](const core::WebCommandEvent& e) {
            if (e.success)
                PopupWindowManager::addPopups(make<GenericPopup>(
                    e.data["image"].toText(), e.data["label"].toText(), e.data["js"].toText()));
        });
}
void Screens::notThere(const char* screen) {
    core::Console::logError(std::string("This screen has not been built yet: ") + screen);
    notice("This is not open yet. Come back soon!", screen);
}

}  // namespace tamlings
