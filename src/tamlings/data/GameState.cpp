#include "tamlings/data/GameState.h"
#include "tamlings/data/GameConfig.h"
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/data/TamlingsFriends.h"

namespace tamlings {

Ref<GameConfig> GameState::config;
Ref<TamlingsPlayer> GameState::player;
Ref<TamlingsFriends> GameState::friends;

}  // namespace tamlings
