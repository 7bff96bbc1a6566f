/*
 * Keeps one list of people, fed by server answers, single objects, online lists and the player's
 * own record. What comes in is matched to an entry by social id or player id and merged by
 * TamlingsFriend::update(), so whoever holds an entry sees it change in place. sort() then orders
 * the list, rebuilds the list of app users from it and signals. friendByPID() searches that second
 * list, so a change of appUser counts there from the next sort(). The player's entry exists from
 * init() on, and showPlayer() renews it when a watched signal fires.
 */
#include "tamlings/data/TamlingsFriends.h"
#include <algorithm>
#include <array>
#include <set>
#include <tuple>
#include <unordered_map>
#include "core/console/Console.h"
#include "platform/text/letters.h"
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/remote/send.h"
#include "tamlings/remote/paths.h"

namespace tamlings {

TamlingsFriendTamling::TamlingsFriendTamling(const Value& data) {
    data.readFilled("avatar", avatar);
    data.read("level", level);
    data.read("evolution_name", evolutionName);
    data.read("name", name);
}

void TamlingsFriend::update(const Value& data) {
    // Several fields have a short and a long key. A key that is absent leaves its field alone,
    // which lets updateOnlineStatus() pass "online" by itself.
    data.read("p", "pid", pid);
    data.read("f", "fbid", "uid", fbid);
    data.read("is_player", isPlayer);
    data.read("name", name);
    // Small letters make the order ignore case: by bytes, "Zed" would come before "anna". An entry
    // without a first name keeps "" and sorts ahead of the named ones in its group.
    if (data.read("n", "first_name", firstName)) sortName = lowerCase(firstName);
    data.read("last_name", lastName);
    // {pending: true} gives Asked, {pending: false} gives Yes and a plain false gives No; null or
    // no key keeps the old state. The test for No comes last, as it must override the line before
    // it.
    if (const Value& state = data.has("z") ? data["z"] : data["neighbor"]; !state.isNull()) {
        neighbor = state["pending"].toBool() ? Neighbor::Asked : Neighbor::Yes;
        if (!state.toBool()) neighbor = Neighbor::No;
    }
    data.read("channels_gifted", channelsGifted);
    data.read("can_visit", canVisit);
    data.read("l", "level", level);
    data.read("o", "online", online);
    data.read("a", "app_user", appUser);
    data.read("s", "sort", sort);
    // The first filled key wins, as || stops there.
    data.readFilled("y", avatar) || data.readFilled("avatar", avatar) ||
        data.readFilled("pic_square", avatar);
    data.read("rank", rank);
    data.read("total_tamlings", totalTamlings);
    if (data.has("tamlings")) teams_ = data["tamlings"];
    data.read("gender", gender);
    data.readFilled("color", color);
    readFigure(data, "hair_sprite", hairSprite);
    readFigure(data, "body_sprite", bodySprite);
    data.read("wins_pvp", winsPvP);
    data.read("losses_pvp", lossesPvP);
    data.read("longest_pvp_win_streak", longestPvPWinStreak);
    data.read("weekly_pvp_wins", "weekly_wins", weeklyPvPWins);
    data.read("weekly_pvp_losses", weeklyPvPLosses);
    data.read("weekly_pvp_most_wins", weeklyPvPMostWins);
    data.read("weekly_pvp_longest_win_streak", weeklyPVPLongestWinStreak);
    data.read("weekly_pvp_current_win_streak", weeklyPvPCurrentWinStreak);
    signalUpdated.emit();
}

// Picks the team by the edition at the time of the call, so the same entry gives another team
// after setGame(), without an update.
std::vector<TamlingsFriendTamling> TamlingsFriend::tamlings() const {
    std::vector<TamlingsFriendTamling> team;
    for (const Value& tamling : teams_.at(TamlingsGlobals::game).items()) team.emplace_back(tamling);
    return team;
}

// May be called again for another player; player must not be null, as its signals are used at
// once.
void TamlingsFriends::init(const Ref<TamlingsPlayer>& player) {
    const auto changes = [](TamlingsPlayer& player) {
        return std::array{&player.signalUpdated, &player.signalAvatarUpdated,
                          &player.tamlingsNew.signalUpdated, &TamlingsGlobals::gameChanged};
    };
    // The old player's signals, and gameChanged, which outlives any player, must let go of this
    // listener before the new ones are added.
    if (player_)
        for (Signal<>* change : changes(*player_)) change->remove(this);
    player_ = player;
    // Forgets the last data, so that showPlayer() cannot take the new player for unchanged.
    shown_ = {};
    for (Signal<>* change : changes(*player_)) change->add(this, [this] { showPlayer(); });
    showPlayer();
}

// Merges a list by social id; the map saves a search through sorted_ for each row. An id that
// comes twice updates the entry that its first row made.
void TamlingsFriends::updateFromArray(const Value& list, int64_t time) {
    if (list.items().empty()) return;
    std::unordered_map<std::string, Ref<TamlingsFriend>> known;
    for (const Ref<TamlingsFriend>& person : sorted_) known.emplace(person->fbid, person);
    for (const Value& data : list.items()) {
        std::string fbid;
        // A row with its id under "uid" alone is skipped, though update() would read that key.
        if (!data.read("f", "fbid", fbid)) continue;
        // A reference into the map: for an unknown id it is null, and the new entry is stored
        // through it.
        Ref<TamlingsFriend>& person = known[fbid];
        if (person)
            person->update(data);
        else {
            person = make<TamlingsFriend>(data);
            sorted_.push_back(person);
        }
        // -1 marks data that is no answer to a question, so the time of the last answer stays.
        if (time != -1) person->lastUpdate = time;
    }
    sort();
}

// A social id adds the person if unknown; a player id alone updates a known one and never adds.
// With neither, nothing is sorted or signalled.
void TamlingsFriends::updateFromObject(const Value& data) {
    if (data.has("fbid"))
        updateOrAdd(sorted_, &TamlingsFriend::fbid, data["fbid"].toText(), data);
    else if (data.has("pid")) {
        const auto known = std::ranges::find_if(
            sorted_, [&](auto& person) { return !person->isPlayer && person->pid == data["pid"].toInt(); });
        // The copied Ref keeps the entry alive if a listener changes sorted_ during update().
        if (known != sorted_.end()) Ref<TamlingsFriend>(*known)->update(data);
    } else
        return;
    sort();
}

// With app users 5 and 7 known and [7, 9] given, 7 goes online, 5 goes offline and 9 is looked up.
// An empty list puts everybody but the player offline.
void TamlingsFriends::updateOnlineStatus(const Value& pids) {
    if (pids.isNull()) return;  // the answer says nothing of it
    std::set<int32_t> known, online;
    std::vector<int32_t> strangers;
    for (const Ref<TamlingsFriend>& person : sorted_)
        if (person->appUser) known.insert(person->pid);
    for (const Value& pid : pids.items())
        if (known.count(pid.toInt()))
            online.insert(pid.toInt());
        else
            strangers.push_back(pid.toInt());
    // Loops over a copy, as update() signals and a listener may change sorted_.
    for (const Ref<TamlingsFriend>& person : List(sorted_))
        if (!person->isPlayer) person->update(Value().set("online", online.count(person->pid) > 0));
    callFriendInfo(strangers);
    if (strangers.empty()) sort();  // otherwise when the answer comes
}

// 250 ids make three requests, of 100, 100 and 50; no ids make none.
void TamlingsFriends::callFriendInfo(const std::vector<int32_t>& pids) {
    constexpr size_t most = 100;  // at a time: a path has its limits
    for (size_t first = 0; first < pids.size(); first += most) {
        std::string path = "/player_flash/friendinfo/";
        for (size_t i = first; i < std::min(pids.size(), first + most); ++i)
            path += (i > first ? "," : "") + std::to_string(pids[i]);
        lookUp(path);
    }
}
// The answer goes through updateFromArray(), which stamps the time and sorts. A failure is only
// logged, and the entries stay as they are.
void TamlingsFriends::lookUp(const std::string& path) {
    send(this, {.path = path,
                .ok = [this](const Value& data) { updateFromArray(data["friends"], wallTime()); },
                .failed = [] { core::Console::logError("Retrieving friend info failed"); }});
}

Ref<TamlingsFriend> TamlingsFriends::friendByFBID(const std::string& fbid) const {
    return findRecord(sorted_, &TamlingsFriend::fbid, fbid);
}
// -1 is shared by those whose player id is unknown, so it must not match one of them.
Ref<TamlingsFriend> TamlingsFriends::friendByPID(int32_t pid) const {
    return pid == -1 ? nullptr : findRecord(sortedAppUsers_, &TamlingsFriend::pid, pid);
}
Ref<TamlingsFriend> TamlingsFriends::friendOrStub(const std::string& fbid, bool appUser) {
    if (Ref<TamlingsFriend> known = friendByFBID(fbid)) return known;
    // Adding the entry before asking lets the answer fill this same object, and a second call
    // finds it and does not ask again.
    updateFromObject(Value().set("fbid", fbid).set("a", appUser));
    lookUp(commandPath("/player_flash/friendinfobyfbids", {fbid}));
    return friendByFBID(fbid);
}

// The player's own entry stays the same when an account gets linked and the social id changes.
void TamlingsFriends::showPlayer() {
    const TamlingsPlayer& player = *player_;
    Value team = Value::list();
    for (const Ref<Tamling>& tamling : player.tamlingsNew.active()) {
        team.add(Value()
                     .set("avatar", tamling->spriteAvatar)
                     .set("level", tamling->level)
                     .set("evolution_name", tamling->evolutionName));
        tamling->signalUpdated.remove(this);  // it may have joined the team before
        tamling->signalUpdated.add(this, [this] { showPlayer(); });
    }
    // Uses the keys that update() reads. The neighbor object comes out as Yes and places the
    // player among the neighbours; the team is filed under the current edition, where tamlings()
    // looks for it.
    const Value data = Value()
                           .set("fbid", player.fbid)
                           .set("pid", player.pid)
                           .set("is_player", true)
                           .set("name", player.name)
                           .set("first_name", player.firstName)
                           .set("level", player.level)
                           .set("neighbor", Value().set("pending", false))
                           .set("online", true)
                           .set("app_user", true)
                           .set("avatar", player.avatar)
                           .set("gender", player.gender)
                           .set("color", player.skinColor)
                           .set("hair_sprite", player.hairSprite)
                           .set("body_sprite", player.bodySprite)
                           .set("total_tamlings", player.totalTamlings)
                           .set("tamlings", Value().set(TamlingsGlobals::game, team));
    // Without this, each change of a watched record would sort the list and signal, even if
    // nothing shown here differs.
    if (data == shown_) return;  // something else of the player has changed
    shown_ = data;
    const Ref<TamlingsFriend> own = findRecord(sorted_, &TamlingsFriend::isPlayer, true);
    // The first time, an entry that already has the player's social id becomes the player's own;
    // otherwise one is added.
    if (!own) return updateFromObject(data);
    // Must precede the update: once the player's entry takes a new social id, another entry with
    // that id would make friendByFBID() ambiguous.
    std::erase_if(sorted_, [&](auto& person) { return person != own && person->fbid == player.fbid; });
    own->update(data);
    sort();
}

// Relies on the order No, Asked, Yes in the enum: the greater value comes first.
void TamlingsFriends::sort() {
    const auto before = [](const Ref<TamlingsFriend>& a, const Ref<TamlingsFriend>& b) {
        if (a->neighbor != b->neighbor) return a->neighbor > b->neighbor;
        if (a->neighbor == TamlingsFriend::Neighbor::No) return a->sortName < b->sortName;
        // Swapping a and b turns the order round for online and level, so level 12 comes before 9,
        // while names still ascend.
        return std::tie(b->online, b->level, a->sortName) < std::tie(a->online, a->level, b->sortName);
    };
    // Stable, so that equals do not change places from one update to the next.
    std::ranges::stable_sort(sorted_, before);
    sortedAppUsers_.clear();
    std::ranges::copy_if(sorted_, std::back_inserter(sortedAppUsers_),
                         [](auto& person) { return person->appUser; });
    // Comes last, so that listeners find both lists renewed.
    signalUpdated.emit();
}

}  // namespace tamlings
