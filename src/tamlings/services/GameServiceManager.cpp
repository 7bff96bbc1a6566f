/*
 * Links the device's game service with the game's server. A sign-in leads to welcome(), which
 * announces the player, loads friends and lets the derived class begin with achievements. Friends
 * go to the server once they are loaded and coordinateFriendLoading() has asked for them, or when
 * its timer runs out. Missed achievements wait in a queue that tells the service one at a time:
 * reportNext() asks, answered() decides when to go on.
 */
#include "tamlings/services/GameServiceManager.h"
#include "core/console/Console.h"
#include "core/remote/WebCommandManager.h"
#include "platform/data/json.h"
#include "tamlings/ui/ask.h"
#include "tamlings/ui/popups/NoticeQueue.h"

namespace tamlings {

using core::Console;
using core::WebCommandManager;

GameServiceManager::GameServiceManager(Ref<GameService> service, std::string leaderboard)
    : service_(std::move(service)), leaderboard_(std::move(leaderboard)) {
    service_->signedIn.add(this, [this] { welcome(); });
    service_->playerChanged.add(this, [this] {
        // A change to another player is left to signedIn; here only a sign-out clears the friends.
        if (signedIn()) return;
        friends_.clear();
        signalPlayer.emit({});
    });
    service_->friendsLoaded.add(this, [this](const auto& players) {
        friends_.clear();
        for (const GameService::Player& p : players) friends_.push_back(p.id);
        Console::log("Loaded " + std::to_string(friends_.size()) + " friends of the game service");
        friendsKnown_ = true;
        // A running timer means that coordinateFriendLoading() has already asked. Without one the
        // list is just kept for it.
        if (patience_) sendFriends();
    });
    service_->friendsFailed.add(this, [this] {
        Console::logError("Friends list load failed");
        // A failed load counts as known too, so a later request sends at once. A timer already
        // running is left to fire.
        friendsKnown_ = true;
    });
    service_->answered.add(this, [this](bool done) { answered(done); });
    NoticeQueue::signalRankShown.add(this, [this](int32_t rank) { submitScore(rank); });
}

void GameServiceManager::signIn() {
    if (!service_->isSupported()) return Console::log("This device has no game service");
    signedIn() ? welcome() : service_->signIn();
}
void GameServiceManager::welcome() {
    // Must be set before onSignedIn(): GooglePlayGameServicesManager reads it there, and would
    // otherwise only note its wish again instead of loading.
    signInCompleted = true;
    signalPlayer.emit(service_->player());
    Console::log("Loading friends list...");
    service_->loadFriends();
    onSignedIn();
}
void GameServiceManager::show(GameService::View view) {
    if (!service_->isSupported())
        notice("Friends cannot be invited from this device: it has no game service.", "Sorry!");
    service_->show(view);
}
void GameServiceManager::submitScore(int32_t score) {
    if (signedIn()) service_->submitScore(leaderboard_, score);
}

// ---- friends

void GameServiceManager::coordinateFriendLoading() {
    Console::log(friendsKnown_ ? "friendLoadComplete" : "waiting");
    if (friendsKnown_) return sendFriends();
    // A second request while the first still waits must not start another timer.
    if (patience_) return;
    patience_ = after(this, 8, [this] {
        Console::log("timeoutFriendsCheck");
        sendFriends();
    });
}
void GameServiceManager::sendFriends() {
    cancel(patience_);
    // Zero again, also when the timer itself has called, so that a later request can wait anew.
    patience_ = 0;
    std::string ids;
    // Ten ids at most. Each is encoded by itself, so the commas between them stay separators:
    // "a,b,c".
    for (size_t i = 0; i < friends_.size() && i < 10; ++i) ids += (i ? "," : "") + encodeSegment(friends_[i]);
    Console::log("retrieveFriendDetails " + ids);
    WebCommandManager::sendCommand("/player_flash/friends/" + ids);
}

// ---- achievements

void GameServiceManager::compare(const Value& progress) {
    WebCommandManager::sendCommand(
        this, "/achievements/needing_update",
        {.onResult =
             [this](const core::WebCommandEvent& event) {
                 if (!event.success || !event.data.has("need_update")) return;
                 for (const auto& [id, hash, target] : event.data["need_update"].members())
                     missed_.push_back({id, target.toDouble()});
                 // While a report is under way or pausing, the new entries only join the queue;
                 // starting here as well would overwrite current_.
                 if (state_ == Idle) reportNext();
             },
         .form = {{"progress_json", toJson(progress)}},
         .https = true});
}
void GameServiceManager::reportNext() {
    state_ = Idle;
    if (missed_.empty()) return Console::log("Achievement queue done!");
    // The queue is kept. The next comparison that finds something starts it again.
    if (!signedIn()) return;
    current_ = missed_.back();
    missed_.pop_back();
    // Set before the call, because answered() ignores whatever comes in another state, even an
    // answer given during report().
    state_ = Asked;
    if (report(current_)) return;
    missed_.push_back(current_);
    state_ = Idle;
}
void GameServiceManager::answered(bool done) {
    if (state_ != Asked) return;
    // Success goes on after 0.25 seconds. A failure with retry waits 5 seconds, and one without it
    // stops the queue until the next comparison. Failed entries go back to the end, where
    // reportNext() takes from.
    state_ = done || current_.retry ? Pausing : Idle;
    if (!done) missed_.push_back(current_);
    if (state_ == Pausing) after(this, done ? 0.25 : 5, [this] { reportNext(); });
}

}  // namespace tamlings
