/*
 * Turns short text commands into events on the stage, calls to the web page or an opened link.
 * initiateFlash and handleActions are the entrances: each treats its own special forms first,
 * splits off the words after the command, and passes flash commands on. handleFlashCommand then
 * looks the name up in three fixed tables and runs the row it finds. Nothing is remembered between
 * calls.
 */
#include "tamlings/ui/conversation/ConversationFlashHandler.h"
#include <charconv>
#include "core/console/Console.h"
#include "platform/text/letters.h"
#include "tamlings/data/TamlianNews.h"
#include "tamlings/events/AppEvents.h"
#include "tamlings/ui/Purchaser.h"

namespace tamlings {
namespace {

using core::Console;
using UI = TamlingsUIEvent;
using Words = ConversationFlashHandler::Words;

// Puts words back into one command text, starting at from: a, b, c from 1 gives "b,c". A start at
// or past the end gives an empty string.
std::string join(const Words& words, size_t from = 0) {
    std::string text;
    for (size_t i = from; i < words.size(); ++i) text += (i > from ? "," : "") + words[i];
    return text;
}

// A braced list takes no part in deduction, so E comes from the event type alone. That lets
// callers write {.zone = 44}, or leave the event out to send its default values.
template <class E>
void raise(const EventType<E>& type, E e = {}) {
    app().stage->emit(type, e);
}
// Reads the digits at the start of id. Text that doesn't begin with a number, or a number too
// large for int, raises nothing.
void buyZone(std::string_view id) {
    int zone = 0;
    if (std::from_chars(id.data(), id.data() + id.size(), zone).ec == std::errc())
        raise(UI::CREDITS_PURCHASE_ZONE, {.zone = zone});
}
// Words are image, label, an optional "true" or "false" for the closing cross, then the actions of
// the popup. Image, label, false, flash_zone, 3 gives no cross and the actions "flash_zone,3".
// Without the third word the actions begin at index 2 and the cross is shown. Missing words count
// as empty.
void openPopup(const Words& words) {
    const auto word = [&](size_t i) { return i < words.size() ? words[i] : ""; };
    // Kept in a variable because third is only a view, and word returns a temporary.
    const std::string all = word(2);
    const std::string_view third = trimmed(all);
    const bool tellsOfCross = third == "true" || third == "false";
    raise(UI::OPEN_GENERIC_POPUP, {.image = word(0),
                                   .label = word(1),
                                   .actions = join(words, tellsOfCross ? 3 : 2),
                                   .close = third != "false"});
}

// Commands that are complete by themselves: words and character are ignored for these rows.
const std::pair<const char*, Request> screens[] = {
    {"flash_wish", request<UI::MAKE_A_WISH>},
    {"flash_chest", request<UI::OPEN_PLATINUM_CHEST>},
    {"flash_train", request<UI::LOAD_TRAINING_UI>},
    {"flash_heal", request<UI::HEAL_PLAYER>},
    {"flash_item_buy", request<UI::LOAD_ITEM_SHOP_UI>},
    {"flash_gift_buy", request<UI::LOAD_GIFT_SHOP_UI>},
    {"flash_magic_buy", request<UI::LOAD_SPECIAL_SHOP_UI>},
    {"flash_relic_buy", request<UI::LOAD_RELIC_SHOP_UI>},
    {"flash_battlearena", request<UI::LOAD_BATTLE_ARENA_UI>},
    {"flash_dailyarena", request<UI::LOAD_DAILY_ARENA_UI>},
    {"flash_valorarena", request<UI::LOAD_VALOR_ARENA_UI>},
    {"flash_travel_agency", request<UI::LOAD_TRAVEL_AGENCY_UI>},
    {"flash_daily_spin", request<UI::LOAD_DAILY_SPIN_UI>},
    {"flash_trainers", request<UI::LOAD_TRAINERS_UI>},
    {"flash_tamling", request<UI::OPEN_ACCEPT_TAMLING>},
    {"flash_credits_heal", request<UI::CREDITS_HEAL_PLAYER>},
    {"flash_credits_tp", request<UI::CREDITS_PURCHASE_TP>},
    {"flash_quest_reward", request<UI::CLAIM_QUEST_REWARD>},
    {"flash_welcome", request<UI::LOAD_ACCEPT_GIFTS_UI>},
    {"loadNewsPopup", request<UI::LOAD_NEWS_POPUP>},
};
// Fixed names for zones on sale. flash_buy_cave raises the same event as flash_buy_zone_44.
const std::pair<const char*, int> zones[] = {{"flash_buy_cave", 44},   {"flash_buy_gemma", 43},
                                             {"flash_buy_beach", 100}, {"flash_buy_temple", 246},
                                             {"flash_buy_monks", 400}, {"flash_buy_rookmere", 450}};

// Commands that need words, the character or more than a plain request. The lambdas capture
// nothing, so they convert to function pointers and must get their data from the arguments.
const std::pair<const char*, void (*)(const Words&, const TamlingsNPC&)> others[] = {
    {"flash_item_sell", [](auto&, auto&) { raise(UI::LOAD_ITEM_SHOP_UI, {.tab = "sell"}); }},
    {"flash_open_traits", [](auto&, auto&) { raise(UI::LOAD_PLAYER_UI); }},
    {"flash_ninjaclose", [](auto&, auto&) { raise(TamlingsWorldEvent::DISAPPEAR_TRIGGER_ENTITY); }},
    {"flash_zir", [](auto&, auto&) { raise(TamlingsWorldEvent::START_ZIR_BATTLE); }},
    {"flash_miniboss",
     [](auto&, auto& npc) {
         TamlingsFightEvent fight;
         fight.id = npc.id;
         raise(TamlingsFightEvent::START_MINIBOSS_FIGHT, fight);
     }},
    {"flash_sendgifts", [](auto&, auto&) { Purchaser::callJavascript("SendGifts"); }},
    {"flash_invite", [](auto&, auto&) { Purchaser::callJavascript("InviteFriends"); }},
    {"flash_platinum", [](auto&, auto&) { Purchaser::purchaseValor(); }},
    {"flash_popup", [](auto& words, auto&) { openPopup(words); }},
    {"flash_zone",
     [](auto& words, auto&) {
         // A command without a comma arrives with no words, and words[0] must not be read then.
         if (words.empty()) return;
         Console::log("Trying to zone out to " + escapeHtml(words[0]));
         // Zone 0 raises nothing. The words 3 and true give id 3 with warp; 3 alone gives it
         // without.
         if (const int zone = Value(words[0]).toInt())
             raise(TamlingsWorldEvent::ZONE_OUT_TO,
                   {.id = zone, .warp = words.size() > 1 && words[1] == "true"});
     }},
    {"flash_arena_tournaments",
     [](auto& words, auto&) {
         const std::string type = words.empty() ? "" : std::string(trimmed(words[0]));
         Purchaser::callJavascript("PopupTournaments", {type.empty() ? "normal" : type});
     }},
};

}  // namespace

void ConversationFlashHandler::initiateFlash(const std::string& action, const TamlingsNPC& npc) {
    Console::log("Initiating conversation flash command: " + escapeHtml(action));
    // The prefix has nine characters, so flash_js_SwitchApp leaves "SwitchApp", the one name acted
    // on here. Other names are logged and dropped.
    if (action.find("flash_js_") != action.npos) {
        const std::string name(trimmed(std::string_view(action).substr(9)));
        Console::log("Intercepting JS function for mobile '" + escapeHtml(name) + "'");
        if (name == "SwitchApp") raise(TamlingsWorldEvent::SWITCH_APP);
        return;
    }
    // Must come before the table lookup, which compares whole names and has no row with a number
    // in it.
    if (action.find("flash_buy_zone_") != action.npos)
        return buyZone(std::string_view(action).substr(action.rfind('_') + 1));
    // Without a comma the whole text is the command. Text without flash_ also goes on unsplit, so
    // loadNewsPopup still finds its row, while a link matches none and does nothing.
    if (action.find("flash_") == action.npos || action.find(',') == action.npos) {
        Console::log("Flash command using default handler for " + escapeHtml(action));
        return handleFlashCommand(action, {}, npc);
    }
    Words words = actionWords(action);
    // Copied before the erase, which moves the next word to the front.
    const std::string command = words.front();
    words.erase(words.begin());
    Console::log("Handling flash command: " + escapeHtml(command + " with args: " + join(words)));
    handleFlashCommand(command, words, npc);
}

void ConversationFlashHandler::handleActions(const std::string& actions) {
    if (actions.empty()) return;
    Words words = actionWords(actions);
    const std::string action = words.front();
    words.erase(words.begin());
    // Goes straight to the tables: the prefixes flash_js_ and flash_buy_zone_ are read only by
    // initiateFlash. Other names except link are called as functions of the web page, with the
    // words as arguments.
    if (action.find("flash_") != action.npos) return handleFlashCommand(action, words);
    if (action != "link") return Purchaser::callJavascript(action, words);
    if (words.empty()) return;
    Console::log("Link: " + escapeHtml(words[0]));
    openAddress(words[0]);
}

// Compares exact names, table by table, and stops at the first match. An unknown command is
// ignored.
void ConversationFlashHandler::handleFlashCommand(const std::string& command, const Words& words,
                                                  const TamlingsNPC& npc) {
    for (auto& [name, screen] : screens)
        if (command == name) return screen.raise(*app().stage);
    for (auto& [name, id] : zones)
        if (command == name) return raise(UI::CREDITS_PURCHASE_ZONE, {.zone = id});
    for (auto& [name, run] : others)
        if (command == name) return run(words, npc);
}

}  // namespace tamlings
