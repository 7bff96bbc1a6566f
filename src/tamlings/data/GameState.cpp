/*
 * Defines the shared records and switches the edition, emitting gameChanged only for a different
 * one.
 */
#include "tamlings/data/GameState.h"
#include "tamlings/data/GameConfig.h"
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/data/TamlingsFriends.h"

namespace tamlings {

Ref<GameConfig> GameState::config;
Ref<TamlingsPlayer> GameState::player;
Ref<TamlingsFriends> GameState::friends;

void GameState::setGame(const std::string& edition) {
    if (game == edition) return;
    // Stored before the signal, so listeners already read the new edition.
    game = edition;
    gameChanged.emit();
}

}  // namespace tamlings
