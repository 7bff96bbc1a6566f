// The game's settings on the server.
#pragma once
#include "tamlings/tamlings.h"

namespace tamlings {

class GameConfig : public Object {
public:
    void update(const Value& data);
    Signal<> signalUpdated;

    int32_t tamlingLevelCap = 35, tamlingLastEvoLevel = 30, tamlingMaxRelics = 4;
    bool allowVisitNeighbors = false;
    bool allowCrossGameTamlings = false;  // rosters list creatures of every edition
    bool tamlingPackMultiPurchase = false;
    bool showInvitePopup = false;
    std::string effectsDataRevision = "1";
    bool enableRollbar = false, enableGoogleAnalytics = false, enableRemoteLogger = false;

    // Recommended and required versions of the client.
    std::string currentClientVersioniOS = "1.0.0", forceClientVersioniOS = "1.0.0";
    std::string currentClientVersionAndroid = "1.0.0", forceClientVersionAndroid = "1.0.0";
    // Versions have three numbers; a missing one is 0.
    static bool meetsVersionRequirement(std::string_view current, std::string_view required);
};

}  // namespace tamlings
