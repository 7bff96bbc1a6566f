// The game service of Android devices. It has names of its own for the achievements, and counts steps.
#pragma once
#include <map>
#include "tamlings/services/GameServiceManager.h"

namespace tamlings {

class GooglePlayGameServicesManager : public GameServiceManager {
public:
    // The service's names for this game. Whoever publishes it there gets them.
    struct Names {
        std::string leaderboardPlayerRank;
        std::vector<std::string> achievements;  // in the order of the table in the source
    };
    GooglePlayGameServicesManager(Ref<GameService> service, Names names);
    void syncAchievements() override;  // once the player has signed in

private:
    void onSignedIn() override;
    void loaded(const std::vector<GameService::Achievement>& achievements);
    bool report(Missed& missed) override;
    const std::vector<std::string> names_;
    std::map<std::string, GameService::Achievement> loaded_;  // by the server's names
    bool wanted_ = false;
};

}  // namespace tamlings
