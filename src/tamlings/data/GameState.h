// What every record may ask: there is one of each, and the game's state owns them.
#pragma once
#include "tamlings/tamlings.h"

namespace tamlings {

class GameConfig;
class TamlingsFriends;
class TamlingsPlayer;

struct GameState {
    static inline std::string game;  // the edition played now; the game changes it with
    static void setGame(const std::string& edition);
    static inline Signal<> gameChanged;  // rosters list other creatures now
    static Ref<GameConfig> config;
    static Ref<TamlingsPlayer> player;
    static Ref<TamlingsFriends> friends;
    static constexpr int SECONDS_BETWEEN_HEALS = 3600;
};

}  // namespace tamlings
