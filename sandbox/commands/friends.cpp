// Friends and their gardens; presents for whoever was away.
#include <algorithm>
#include "sandbox/commands.h"
#include "sandbox/world.h"

namespace sandbox {

static const Value& economy() { return gameData("world/economy"); }

// The people of data/world/neighbours.json, and everybody else who plays here.
static Value another(const Value& player) {
    Value team = Value::list();
    for (const Value& tamling : teamData(player).items()) team.add(tamling);
    Value person;
    for (const char* name : {"pid", "fbid", "name", "first_name", "last_name", "level", "gender", "color",
                             "hair_sprite", "body_sprite"})
        person.set(name, player.at(name));
    person.set("online", isOnline(player["pid"].toInt())).set("app_user", true).set("can_visit", false);
    person.set("neighbor", Value().set("pending", false))
        .set("total_tamlings", int(player["tamlings"].size()));
    return friendData(person.set("tamlings", Value().set("brindle", team).set("rk", team)));
}
Value friendsOf(const Value& player) {
    Value all = friendsData(player);
    for (const auto& [pid, other] : players())
        if (other.has("name") && fact(other, "tutorial") && other["pid"] != player["pid"])
            all.add(another(other));
    return all;
}

// Those of a list of ids: "/player_flash/friendinfo/201,205".
static Value some(const Call& call, const char* key) {
    const std::string ids = "," + call.word(0) + ",";
    Value found = Value::list();
    for (const Value& person : friendsOf(call.player()).items())
        if (ids.find("," + person.at(key).toText() + ",") != ids.npos) found.add(person);
    return answer({{"friends", found}});
}

// ---- gardens -------------------------------------------------------------------------------------

static const Value& neighbour(const Value& pid, const Value& fbid) {
    for (const Value& person : gameData("world/neighbours")["friends"].items())
        if (pid.isNull() ? person["fbid"].toText() == fbid.toText() : person["pid"].toInt() == pid.toInt())
            return person;
    throw Refusal{"Nobody is at home."};
}
static Value visit(const Call& call) {  // "/neighbors/visit/201"
    Value& player = call.player();
    const Value& person = neighbour(call.number(0), {});
    const std::string pid = person["pid"].toText();
    const int zone = call.words.size() > 1 ? call.number(1) : 203;
    if (zone != 203) throw Refusal{"The door is closed. Somebody is singing behind it."};
    Value land = mapMessage(player, zone).at(2);
    land.remove("requested_id");
    Value decorations = Value::list();
    for (const Value& one : gameData("world/houses").at(pid).items()) {
        if (!secondsLeft(player, "help." + pid, 86'400)) {
            decorations.add(one);
            continue;
        }
        // Who has been helped today needs nothing more.
        Value data = one["data"], vars = data["vars"], entities = Value::list();
        for (Value entity : data["entities"].items()) {
            if (entity.has("special")) continue;
            entity.remove("trigger");
            if (entity.has("tt")) entity.set("tt", entity["name"]);
            entities.add(entity);
        }
        vars.remove("trigger");
        if (vars.isObject()) data.set("vars", vars.set("tt", vars["name"]));
        if (data.has("entities")) data.set("entities", entities);
        decorations.add(Value(one).set("data", data));
    }
    count(player, "visit");
    const Value& rules = economy()["virtue"]["friends"];
    return land.set("decorations", decorations)
        .set("virtue_for_heal", rules["virtue_for_heal"])
        .set("gems_for_virtue", rules["gems_for_virtue"]);
}

static Value& helping(const Call& call) {
    Value& player = call.player();
    const std::string help = "help." + neighbour(call.form["pid"], call.form["fbid"])["pid"].toText();
    if (secondsLeft(player, help, 86'400)) throw Refusal{"You have helped here today. Come back tomorrow."};
    stamp(player, help);
    count(player, "kind");
    return player;
}
static Value healTheirs(const Call& call) {  // brings virtue
    Value& player = helping(call);
    const Value& house = neighbour(call.form["pid"], call.form["fbid"])["tamlings"];
    bool lives = false;
    for (const auto& [edition, hash, team] : house.members())
        for (const Value& tamling : team.items())
            lives |= tamling["player_tamling_id"].toInt() == call.form["player_tamling_id"].toInt();
    if (!lives) throw Refusal{"It does not live here."};
    const Value& rules = economy()["virtue"];
    const int room = virtueData(player)["limit"].toInt() - balance(player, "virtue");
    earn(player, "virtue", std::clamp(room, 0, rules["friends"]["virtue_for_heal"].toInt()));
    return answer();
}
static Value giveVirtue(const Call& call) {  // costs one, and brings gems
    Value& player = helping(call);
    const Value& rules = economy()["virtue"]["friends"];
    pay(player, "virtue", rules["they_get"].toInt());
    earn(player, "gems", rules["gems_for_virtue"].toInt());
    return answer(
        {}, message("PLAYER",
                    Value().set("alt_currency", player["alt_currency"]).set("virtue", virtueData(player))));
}

// ---- welcome back --------------------------------------------------------------------------------

// Nothing is lost by staying away: the longer, the more is waiting. It is given when the game asks what there
// is.
static Value gifts(const Call& call) {
    Value& player = call.player();
    const Value& rules = economy()["welcome_back"];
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
            for (const auto& tamling : Value(player["tamlings"]).members())
                change(player, "tamlings", tamling.name, [](Value& t) { t.remove("hurt"); });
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
    {"/player_flash/friendinfobyfbids/", [](const Call& c) { return some(c, "fbid"); }},
    {"/player_flash/heal_neighbor_tamling", healTheirs},
    {"/player_flash/give_neighbor_virtue", giveVirtue}};
static const OlderCommands older{{"/neighbors/visit/", visit}, {"/gift/counts", gifts}};

}  // namespace sandbox
