// The game service of Apple's devices. It knows the achievements by the server's own names.
#pragma once
#include "tamlings/services/GameServiceManager.h"

namespace tamlings {

class GameCenterManager : public GameServiceManager {
public:
    explicit GameCenterManager(Ref<GameService> service);
    void syncAchievements() override;  // nothing before the player has signed in

private:
    void onSignedIn() override;
    bool report(Missed& missed) override;
    Value reported_;  // null: nobody has signed in yet
};

}  // namespace tamlings
