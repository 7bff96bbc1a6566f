#include "sandbox/players.h"
#include <filesystem>
#include "platform/base/clock.h"
#include "platform/base/log.h"
#include "platform/data/file.h"
#include "platform/data/json.h"

namespace sandbox {

std::map<int, Value>& players() {
    static std::map<int, Value> all;
    return all;
}
static std::map<std::string, int, std::less<>> sessions;
static std::map<int, double> heard;  // time of each player's last command, by the game's clock

Value* playerOf(int pid) {
    const auto found = players().find(pid);
    return found == players().end() ? nullptr : &found->second;
}
Value* playerOf(std::string_view session) {
    const auto found = sessions.find(session);
    if (found == sessions.end()) return nullptr;
    heard[found->second] = platform::gameTime();
    return playerOf(found->second);
}
bool isOnline(int pid) {
    const auto last = heard.find(pid);
    return last != heard.end() && platform::gameTime() - last->second < 120;
}
Value& addPlayer(std::string_view how) {
    const int pid = players().empty() ? 1001 : players().rbegin()->first + 1;
    return players()[pid] = newPlayer(how, pid);
}
void openSession(const std::string& session, int pid) { sessions[session] = pid; }
void closeSessions(int pid) {
    std::erase_if(sessions, [&](auto& s) { return s.second == pid; });
}

// ---- the file ------------------------------------------------------------------------------------

static std::string file;
static std::map<int, Value> saved;

// Adds members that are newer than the player's file.
static void complete(Value& player) {
    const Value fresh = newPlayer("new", player["pid"].toInt());
    for (const auto& [name, hash, value] : fresh.members())
        if (!player.find(Value::Key(std::string_view(name)))) player.set(name, value);
    player.set("fbid", fresh["fbid"]);  // "advanced" players of early versions all had the same
    if (!gameData("world/places").has(Value::Key(std::string_view(player["zone"].toText()))))
        player.set("zone", 3);
}
void keepPlayers(const std::string& path) {
    file = path;
    std::string text;
    std::error_code none;
    const auto folder = std::filesystem::path(path).parent_path();
    for (const auto& one : std::filesystem::directory_iterator(folder, none))  // left by a killed sandbox
        if (one.path().string().starts_with(path + ".new")) std::filesystem::remove(one, none);
    if (!platform::readFile(path, text) && !std::filesystem::exists(path, none)) return;
    const Value kept = platform::parseJson(text).value["players"];
    if (!kept.isObject()) {
        platform::logLine(path + " holds no players; it stays beside the new one");
        std::filesystem::rename(path, path + ".unreadable", none);
    }
    for (const auto& [pid, hash, player] : kept.members()) {
        players()[Value(pid).toInt()] = player;
        if (!player.has("removed")) complete(players()[Value(pid).toInt()]);
    }
    saved = players();
}
bool savePlayers() {
    static double again = 0;  // when to try again after a failure
    if (file.empty() || saved == players()) return true;
    if (platform::gameTime() < again) return false;
    Value all = Value::object();
    for (const auto& [pid, player] : players()) all.set(std::to_string(pid), player);
    if (platform::writeFile(file, platform::toJson(Value().set("players", all), true))) {
        saved = players();
        return true;
    }
    platform::logLine(file + " cannot be written");
    again = platform::gameTime() + 0.3;
    return false;
}

}  // namespace sandbox
