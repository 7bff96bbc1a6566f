/*
 * Turns the player's choices into named commands for the fight's server. The constructor connects,
 * and JOIN goes out once the connection is open. The sending functions return nothing, so an
 * answer has to be taken from the server's own messages.
 */
#include "tamlings/battle/FightCommandManager.h"
#include "core/console/Console.h"

namespace tamlings::battle {

FightCommandManager::FightCommandManager(const FightData& fight)
    : CommandHandler(fight.host, fight.port), pid_(fight.pid) {
    ignoreList = {"PLAYER_LOADED", "GAME_PERCENT_LOADED"};
    // The game's id is copied into the handler, which may run after the caller's fight is gone.
    opened.add(this, [this, game = fight.gameId] { send("JOIN", {{"game_id", game}, {"pid", pid_}}); });
    closed.add(this, [this] { lose("The connection was closed."); });
    failed.add(this, [this](std::string_view why) { lose(why); });
    retryOnFailedConnect(3, 5);
    // Comes after the handlers are attached, so that no early result is missed.
    tryConnect();
}
// A closed and a failed connection both end here; the text has three lines: host and port, "Fight
// Server", and the reason.
void FightCommandManager::lose(std::string_view why) {
    core::Console::logError("FightCommandManager::onIOErrorEvent");
    signalError.emit("Error: " + host + ":" + std::to_string(port) + "\nFight Server\n" + std::string(why));
}

void FightCommandManager::loaded(int percent) { send("PLAYER_LOADED", {{"percent", percent}}); }
void FightCommandManager::cancelMatch() { send("PLAYER_CANCEL"); }
void FightCommandManager::ready() { send("GAME_PLAYER_READY", {{"pid", pid_}}); }
void FightCommandManager::useAbility(int32_t abilityID) {
    send("GAME_USE_ABILITY", {{"ability_id", abilityID}});
}
void FightCommandManager::useItem(int32_t itemID) { send("GAME_USE_ITEM", {{"item_id", itemID}}); }
void FightCommandManager::switchTamling(int32_t playerTamlingID) {
    send("GAME_PLAYER_SWITCH_TAMLING", {{"player_tamling_id", playerTamlingID}});
}
void FightCommandManager::capture(bool purchased) {
    send(purchased ? "GAME_CAPTURE_TAMLING_PURCHASED" : "GAME_CAPTURE_TAMLING");
}
void FightCommandManager::nameTamling(const std::string& name, int32_t playerTamlingID) {
    send("GAME_NAME_TAMLING", {{"name", name}, {"player_tamling_id", playerTamlingID}});
}
void FightCommandManager::flee() { send("GAME_FLEE"); }

}  // namespace tamlings::battle
