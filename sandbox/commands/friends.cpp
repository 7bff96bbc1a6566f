// Friends, and gifts for players who were away.
#include <algorithm>
#include "sandbox/commands.h"
#include "sandbox/world.h"

namespace sandbox {

// Describes a player of this sandbox as a friend of `asks`.
static Value another(const Value& player, const Value& asks) {
    Value team = Value::list();
    for (const Value& tamling : teamData(player).items()) team.add(tamling);
    Value person = appearance(player);
    person.set("online", isOnline(player["pid"].toInt())).set("app_user", true);
    person.set("can_visit", secondsLeft(asks, "help." + player["pid"].toText(), 86'400) == 0);
    person.set("neighbor", Value().set("pending", false))
        .set("total_tamlings", int(player["tamlings"].size()));
    return friendData(person.set("tamlings", Value().set("brindle", team).set("rk", team)));
}
Value friendsOf(const Value& player) {
    Value all = friendsData(player);
    for (const auto& [pid, other] : players())
        if (other.has("name") && fact(other, "tutorial") && other["pid"] != player["pid"])
            all.add(another(other, player));
    return all;
}

}  // namespace sandbox
namespace sandbox::friends {

// The people of a list of IDs: "/player_flash/friendinfo/201,205".
static Value some(const Call& call, const char* key) {
    const std::string ids = "," + call.word(0) + ",";
    Value found = Value::list();
    for (const Value& person : friendsOf(call.player()).items())
        if (ids.find("," + person.at(key).toText() + ",") != ids.npos) found.add(person);
    return answer({{"friends", found}});
}

// ---- gifts for returning players -----------------------------------------------------------------

// Gifts for the time that the player was away: the longer, the more. They are given when the game asks for
// them.
static Value gifts(const Call& call) {
    Value& player = call.player();
    const Value& rules = gameData("world/economy")["welcome_back"];
    const int days = player["away"].toInt();
    Value found;
    for (const auto& [after, hash, what] : rules["after_days"].members())
        if (days >= Value(after).toInt()) found = what;
    if (found.isNull()) throw Refusal{"Everything was as you left it."};
    player.remove("away");

    Value channels = Value::list();
    for (const auto& [name, hash, count] : found.members()) {
        const Value& channel = rules["channels"].at(name);
        Value told =
            Value().set("channel", name).set("count", count).set("description", channel["description"]);
        if (name == "virtue") earn(player, "virtue", count.toInt());
        if (name == "heal") {
            healTamlings(player);
            told.set("tamlings", teamData(player));
        }
        const auto& things = channel["items"].items();
        for (int i = 0; i < count.toInt() && !things.empty(); ++i) {
            give(player, Value().set("type", "item").set("id", things[size_t(days + i) % things.size()]));
            earn(player, "gold", channel["minor_currency"].toInt());
        }
        channels.add(told);
    }
    return Value().set("channels", channels);
}

static const Commands commands{
    {"/player_flash/friends",
     [](const Call& c) { return answer({}, message("FRIENDS", friendsOf(c.player()))); }},
    {"/player_flash/friendinfo/", [](const Call& c) { return some(c, "pid"); }},
    {"/player_flash/friendinfobyfbids/", [](const Call& c) { return some(c, "fbid"); }}};
static const OlderCommands older{{"/gift/counts", gifts}};

}  // namespace sandbox::friends
