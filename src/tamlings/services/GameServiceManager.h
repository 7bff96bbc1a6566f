// The device's game service in this game: who is playing, which friends play as well, what rank and which
// achievements others get to see. GameCenterManager and GooglePlayGameServicesManager know what is special
// about theirs.
#pragma once
#include "tamlings/services/GameService.h"

namespace tamlings {

class GameServiceManager : public Object {
public:
    void signIn();
    bool signInCompleted = false;                     // at least once in this run
    Signal<const GameService::Player&> signalPlayer;  // has signed in; without an id: and out again

    void submitScore(int32_t score);  // the player's rank
    void show(GameService::View view);
    // Tells the server which friends play, as soon as they are known; after 8 seconds, that none are known.
    void coordinateFriendLoading();
    // The server compares what the service knows with what the player has achieved, and the service learns
    // what it has missed.
    virtual void syncAchievements() = 0;

protected:
    GameServiceManager(Ref<GameService> service, std::string leaderboard);
    virtual void onSignedIn() = 0;
    void compare(const Value& progress);  // by the server's names
    struct Missed {
        std::string achievement;
        double target;
        bool retry = true;  // until the service takes it
    };
    // False: it cannot be told now. Then it waits for the next comparison.
    virtual bool report(Missed& missed) = 0;
    const Ref<GameService> service_;

private:
    bool signedIn() const { return !service_->player().id.empty(); }
    void welcome();
    void sendFriends();
    void reportNext();
    void answered(bool done);

    const std::string leaderboard_;
    std::vector<std::string> friends_;
    bool friendsKnown_ = false;
    int patience_ = 0;  // a timer, while friends are awaited

    std::vector<Missed> missed_;  // the last one comes first
    Missed current_;
    enum { Idle, Asked, Pausing } state_ = Idle;
};

}  // namespace tamlings
