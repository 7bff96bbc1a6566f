// The device's service for players and achievements. This base class is for devices without one.
#pragma once
#include "tamlings/tamlings.h"

namespace tamlings {

class GameService : public Object {
public:
    virtual bool isSupported() const { return false; }

    struct Player {
        std::string id, alias;
    };
    virtual Player player() const { return {}; }  // without an id: nobody is signed in
    virtual void signIn() {}
    Signal<> signedIn, signInFailed;
    Signal<> playerChanged;  // outside the game; perhaps to nobody

    virtual void loadFriends() {}
    Signal<const std::vector<Player>&> friendsLoaded;
    Signal<> friendsFailed;

    virtual void submitScore(const std::string& /*leaderboard*/, int32_t /*score*/) {}

    struct Achievement {
        std::string id;
        double value = 0;          // how much of it the player has, as the service counts
        int steps = 0, total = 0;  // taken and needed; no total: it is reached at once
    };
    virtual void loadAchievements() {}
    Signal<const std::vector<Achievement>&> achievementsLoaded;
    Signal<> achievementsFailed;
    // Each of these is answered, one after the other.
    virtual void report(const std::string& /*achievement*/, double /*value*/) {}
    virtual void increment(const std::string& /*achievement*/, int /*steps*/) {}
    virtual void unlock(const std::string& /*achievement*/) {}
    Signal<bool> answered;  // done, or failed

    enum View { FriendRequests, Achievements, Leaderboards };
    virtual void show(View) {}
};

}  // namespace tamlings
