/*
 * Reads the server's description of a coming fight into fields at construction, splitting the
 * combined host text into host and port.
 */
#include "tamlings/data/FightData.h"
#include "tamlings/data/TamlingsAssetPaths.h"

namespace tamlings {

FightData::FightData(const Value& data) : transitionPath(TamlingsAssetPaths::MUSIC_BATTLE_TRANSITION) {
    if (data.read("host", host)) {  // "address:port"
        // "example:9027:x" gives host "example" and port 9027. Without a colon, find returns npos,
        // which the limits turn into the end of the text.
        const size_t colon = std::min(host.find(':'), host.size());
        const std::string rest = host.substr(std::min(colon + 1, host.size()));
        port = Value(rest.substr(0, rest.find(':'))).toInt();
        host.resize(colon);
    }
    data.read("game_id", gameId);
    data.read("pid", pid);
    data.readFilled("background_image", backgroundPath);
    data.readFilled("battle_mp3", musicPath);
    data.readFilled("transition_mp3", transitionPath);
    data.readFilled("defeated_mp3", defeatedPath);
}

}  // namespace tamlings
