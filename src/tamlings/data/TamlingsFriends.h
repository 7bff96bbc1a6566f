// Everybody whom the game knows by name: friends, neighbours, trainers, rivals, and the player.
#pragma once
#include "tamlings/data/records.h"

namespace tamlings {

class TamlingsPlayer;

struct TamlingsFriendTamling {  // of a friend's team, as much as a card shows
    explicit TamlingsFriendTamling(const Value& data = {});
    std::string avatar = "/noURL", evolutionName = "Evolution Name", name = "Name";
    int32_t level = 0;
};

class TamlingsFriend : public Object {
public:
    explicit TamlingsFriend(const Value& data = {}) { update(data); }
    void update(const Value& data);
    Signal<> signalUpdated;

    std::string fbid;       // with the social network
    int32_t pid = -1;       // as a player; -1: not known
    bool isPlayer = false;  // it is the player
    bool appUser = false;   // plays the game
    bool online = false;
    std::string name, firstName, lastName;
    std::string sortName;  // the first name in small letters
    std::string avatar = "/noURL";
    enum class Neighbor { No, Asked, Yes } neighbor = Neighbor::No;
    bool canVisit = false;  // one helping hand is left at this neighbour's house
    std::vector<std::string> channelsGifted;

    int32_t level = 0, totalTamlings = 0, rank = 0, sort = 0;
    std::vector<TamlingsFriendTamling> tamlings() const;  // the team in the edition played now
    std::string gender = "male", color = "E2A971", hairSprite = "/", bodySprite = "/";
    bool avatarCreated() const { return hairSprite != "/" && bodySprite != "/"; }

    int32_t winsPvP = 0, lossesPvP = 0, longestPvPWinStreak = 0;
    int32_t weeklyPvPWins = 0, weeklyPvPLosses = 0, weeklyPvPMostWins = 0, weeklyPVPLongestWinStreak = 0,
            weeklyPvPCurrentWinStreak = 0;
    int64_t lastUpdate = -1;  // when the server last answered a question about this person; -1: never

private:
    Value teams_;  // by edition
};

class TamlingsFriends : public Object {
public:
    using List = std::vector<Ref<TamlingsFriend>>;
    void init(const Ref<TamlingsPlayer>& player);  // from here on the player is among them, always up to date
    void updateFromArray(const Value& list, int64_t time = -1);
    void updateFromObject(const Value& data);
    void updateOnlineStatus(const Value& pids);
    void callFriendInfo(const std::vector<int32_t>& pids);  // asks the server

    Ref<TamlingsFriend> friendByFBID(const std::string& fbid) const;
    Ref<TamlingsFriend> friendByPID(int32_t pid) const;  // only who plays the game
    // Never null: an unknown person gets an empty entry, and the server is asked for the rest.
    Ref<TamlingsFriend> friendOrStub(const std::string& fbid, bool appUser = false);

    // Neighbours first, those online before the others, then by level and name; then who has been asked to be
    // one; then everybody else by name.
    const List& sorted() const { return sorted_; }
    const List& sortedAppUsers() const { return sortedAppUsers_; }
    Signal<> signalUpdated;

private:
    void lookUp(const std::string& path);
    void showPlayer();
    void sort();
    Ref<TamlingsPlayer> player_;
    Value shown_;  // of the player
    List sorted_, sortedAppUsers_;
};

}  // namespace tamlings
