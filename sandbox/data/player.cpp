#include "sandbox/data/player.h"
#include <algorithm>

namespace sandbox {

namespace {

struct Purse {
    const char *key, *name;
    std::vector<std::string_view> words;
};
const Purse purses[] = {{"minor_currency", "Gold", {"minor_currency", "gold", "minor"}},
                        {"alt_currency", "Gems", {"alt_currency", "gems", "alt"}},
                        {"valor", "Platinum", {"valor", "platinum"}},
                        {"tamling_gems", "Tamling Gems", {"tamling_gems"}},
                        {"training_currency", "Training Points", {"training_currency", "training_points"}},
                        {"virtue", "Virtue", {"virtue"}},
                        {"credits", "Credits", {"credits"}}};

const Purse& purse(std::string_view currency) {
    for (const Purse& p : purses)
        if (std::count(p.words.begin(), p.words.end(), currency)) return p;
    throw Refusal{"Nobody here takes " + std::string(currency) + "."};
}

}  // namespace

const Value& entry(const Value& player, std::string_view list, std::string_view id) {
    const Value& found = player.at(list).at(id);
    if (found.isNull()) throw Refusal{"You do not have that any more."};
    return found;
}
void change(Value& player, std::string_view list, std::string_view id, const platform::Fn<void(Value&)>& f) {
    Value item = entry(player, list, id), all = player.at(list);
    f(item);
    if (item.isNull())
        all.remove(id);
    else
        all.set(id, item);
    player.set(list, all);
}
void change(Value& player, std::string_view list, int id, const platform::Fn<void(Value&)>& f) {
    change(player, list, std::to_string(id), f);
}

int balance(const Value& player, std::string_view currency) { return player.at(purse(currency).key).toInt(); }
void pay(Value& player, std::string_view currency, int price) {
    const Purse& p = purse(currency);
    const int held = player.at(p.key).toInt();
    if (price < 0) throw Refusal{"That is no price."};
    if (held < price) throw Refusal{"You do not have enough " + std::string(p.name) + "."};
    player.set(p.key, held - price);
}
void earn(Value& player, std::string_view currency, int amount) {
    const Purse& p = purse(currency);
    player.set(p.key,
               int(std::min(int64_t(player.at(p.key).toInt()) + std::max(amount, 0), int64_t(INT32_MAX))));
}

int addTamling(Value& player, Value tamling) {
    Value all = player["tamlings"];
    if (all.isNull()) all = Value::object();
    int last = player["pid"].toInt() * 1000, team = 0;
    for (const auto& [id, hash, other] : all.members()) {
        last = std::max(last, Value(id).toInt());
        team += other["order"].toInt() >= 0;
    }
    if (!tamling.has("order")) tamling.set("order", team < 4 ? team : -1);
    all.set(std::to_string(last + 1), tamling);
    player.set("tamlings", all);
    return last + 1;
}

Value newPlayer(std::string_view how, int pid) {
    static const Value templates = readJson("sandbox/data/players.json");
    Value player = Value().set("pid", pid);
    for (const std::string_view from : {std::string_view("new"), how})
        for (const auto& [name, hash, value] : templates.at(from).members()) player.set(name, value);
    const Value tamlings = player["tamlings"];
    player.set("tamlings", Value::object());
    for (const Value& tamling : tamlings.items()) addTamling(player, tamling);
    return player;
}

// ---- what is told --------------------------------------------------------------------------------

static Value tamlingsOf(const Value& player, bool everybody) {
    Value all = Value::list();
    for (const auto& [id, hash, brief] : player["tamlings"].members())
        if (everybody || brief["order"].toInt() >= 0) {
            Value tamling = creature(brief);
            if (tamling.isNull()) continue;
            all.add(tamling.set("player_tamling_id", Value(id).toInt()).set("pid", player["pid"]));
        }
    return all;
}
Value teamData(const Value& player) { return tamlingsOf(player, false); }

Value playerData(const Value& player) {
    Value data = player;
    for (const char* own : {"account", "facts", "receipts", "PLAYER_TALENTS"}) data.remove(own);
    data.set("valor", Value()
                          .set("amount", player["valor"])
                          .set("cap", 100)
                          .set("caps", Value().set("brindle", 15).set("rk", 0)));
    data.set("tamling_gems", Value().set("amount", player["tamling_gems"]));
    data.set("virtue", Value()
                           .set("virtue", player["virtue"])
                           .set("regen", 1)
                           .set("limit", 10)
                           .set("time", 360)
                           .set("seconds_until_next_virtue", 140));
    const int level = player["level"].toInt();
    data.set("xp_needed", 20 * level * (level + 1)).set("xp_previous_level", 20 * level * (level - 1));
    data.set("tamlings", tamlingsOf(player, true)).set("total_tamlings", int(player["tamlings"].size()));
    return data;
}

static Value each(const Value& list, Value (*complete)(Value)) {
    Value all = Value::list();
    for (const Value& item : list.items()) all.add(complete(item));
    return all;
}

Value initialInfo(const Value& player) {
    static const Value told = readJson("sandbox/data/told.json");
    Value data = Value()
                     .set("GAME_CONFIG", told["GAME_CONFIG"])
                     .set("PLAYER", playerData(player))
                     .set("PLAYER_TALENTS", player["PLAYER_TALENTS"]);
    for (const auto& [type, hash, content] : told.members()) data.set(type, content);
    data.set("FRIENDS", each(told["FRIENDS"], [](Value person) {
                 Value teams = Value::object();  // by edition
                 for (const auto& [edition, hash, list] : person["tamlings"].members())
                     teams.set(edition, each(list, [](Value t) { return preview(t); }));
                 return person.has("tamlings") ? person.set("tamlings", teams) : person;
             }));
    data.set("PLAYER_TEAM", teamData(player));

    Value messages = Value::list();
    for (const auto& [type, hash, content] : data.members()) messages.add(Value::list({type, true, content}));
    return messages;
}

}  // namespace sandbox
