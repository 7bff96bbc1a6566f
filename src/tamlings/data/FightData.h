// A fight that is about to start: its server, pictures and music.
#pragma once
#include "tamlings/tamlings.h"

namespace tamlings {

struct FightData {
    explicit FightData(const Value& data = {});
    std::string host = "127.0.0.1", gameId = "1";
    int32_t port = 9027, pid = 1;
    std::string backgroundPath = "/noURL", musicPath = "/noURL", defeatedPath = "/noURL";  // content server
    std::string transitionPath;  // music on the way into the fight
    std::string arena;           // the one whose lobby led to the fight, if any
};

}  // namespace tamlings
