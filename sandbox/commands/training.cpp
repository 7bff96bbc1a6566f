// The dojo: levels, evolutions, relics, enchanted moves. Also trainers, and the order of the team.
#include <algorithm>
#include <set>
#include "platform/base/clock.h"
#include "sandbox/commands.h"
#include "sandbox/fight/foes.h"
#include "sandbox/lines/fights.h"

namespace sandbox::training {

using platform::dice;

// ---- lists ---------------------------------------------------------------------------------------

// The game asks for pages, but the first one has everything.
static Value pages(const Call& call) {
    Value team = Value::list(), others = Value::list();
    if (call.number(0) == 1)
        for (const Value& tamling : playerData(call.player())["tamlings"].items())
            (tamling["order"].toInt() >= 0 ? team : others).add(tamling);
    return answer({{"team", team}, {"page", others}});
}
static Value setOrder(const Call& call) {  // "/player_tamling/setorder/1001002,1001001"
    Value& player = call.player();
    std::vector<std::string> team;
    const std::string ids = call.word(0);
    for (size_t at = 0; at < ids.size();) {
        const size_t end = std::min(ids.find(',', at), ids.size());
        team.push_back(ids.substr(at, end - at));
        at = end + 1;
    }
    if (team.empty() || team.size() > 4 || std::set(team.begin(), team.end()).size() != team.size())
        throw Refusal{"A team has one to four Tamlings."};
    for (const auto& tamling : Value(player["tamlings"]).members())
        change(player, "tamlings", tamling.name, [](Value& t) { t.set("order", -1); });
    for (size_t i = 0; i < team.size(); ++i)
        change(player, "tamlings", team[i], [&](Value& t) { t.set("order", int(i)); });
    player.set("news_of_quests", true);  // some quests count the size of the team
    return Value::object();
}

// ---- levels --------------------------------------------------------------------------------------

static std::vector<std::string> statNames() {
    std::vector<std::string> all{"max_health"};
    all.insert(all.end(), fight::STATS, fight::STATS + fight::Accuracy);
    return all;
}
static int levelCap() { return gameData("config")["tamling_level_cap"].toInt(); }
static int nextShape(int level) {
    for (int at : fight::numbers().evolves)
        if (at > level) return at;
    return 0;
}
static Value newMoves(const Value& before, const Value& after) {
    Value learned = Value::list();
    for (const Value& move : after["abilities"].items()) {
        const auto& known = before["abilities"].items();
        if (std::none_of(known.begin(), known.end(),
                         [&](auto& m) { return m["ability_id"] == move["ability_id"]; }))
            learned.add(move);
    }
    return learned;
}

// The benefits of the next level and of the next evolution.
static Value benefits(const Value& brief, int level) {
    if (!level || level > levelCap()) return Value::object();
    const Value now = creature(brief), then = creature(Value(brief).set("level", level));
    Value all = Value().set("level", level - now["level"].toInt());
    if (const size_t moves = newMoves(now, then).size()) all.set("ability", int(moves));
    if (then["evolution"] != now["evolution"]) all.set("evolve", true);
    return all.set("heal", true).set("stats", true);
}
static Value info(const Value& player, const std::string& id) {
    const Value& brief = entry(player, "tamlings", id);
    const int level = brief["level"].toInt();
    return message("TRAININGINFO",
                   Value()
                       .set("tamling", tamlingData(player, id))
                       .set("benefits", Value()
                                            .set("level", benefits(brief, level + 1))
                                            .set("evolve", benefits(brief, nextShape(level)))));
}

// Raises a level. With several levels at once the game hears of one new move, and of the next evolution.
static Value raise(Value& player, const std::string& id, int level, bool shape = false) {
    const Value before = tamlingData(player, id);
    const int old = before["level"].toInt();
    if (level > levelCap())
        throw Refusal{before["name"].toText() + " has learned everything there is to learn."};
    change(player, "tamlings", id, [&](Value& tamling) {
        const int spent = before["xp"]["ready_to_level"].toBool() ? before["xp"]["xp_needed"].toInt() : 0;
        tamling.set("level", level).set("xp", tamling["xp"].toInt() - spent);
        tamling.set("bonus_due", level - old).remove("hurt");
    });
    const Value after = tamlingData(player, id);
    count(player, "train", level - old);
    const bool evolved = after["evolution"] != before["evolution"];
    if (evolved) {
        count(player, "evolve");
        gainRank(player, gameData("world/economy")["player"]["xp"]["evolve"].toInt());
    }
    countEach(player, "shapes", "shape." + after["tamling_id"].toText() + "." + after["evolution"].toText());

    Value result = after, stats = Value::object();
    for (const std::string& stat : statNames())
        stats.set(stat, after.at(stat).toInt() - before.at(stat).toInt());
    const Value learned = newMoves(before, after);
    result.set("stats", stats)
        .set("evolved", evolved)
        .set("abilities", learned)
        .set("ability", shape ? Value() : learned.at(0));
    return Value::list({message("RESULT", result), info(player, id)});
}

static Value train(const Call& call) {
    const Value tamling = tamlingData(call.player(), call.word(0));
    if (!tamling["xp"]["ready_to_level"].toBool())
        throw Refusal{tamling["name"].toText() + " needs a few more fights before that."};
    return raise(call.player(), call.word(0), tamling["level"].toInt() + 1);
}
// Buys a level ahead of time, for training points or platinum.
static Value buyLevel(const Call& call, const char* currency, const char* price) {
    Value& player = call.player();
    const Value tamling = tamlingData(player, call.word(0));
    pay(player, currency, tamling.at(price).toInt());
    return raise(player, call.word(0), tamling["level"].toInt() + 1);
}
static Value buyShape(const Call& call) {
    Value& player = call.player();
    const Value tamling = tamlingData(player, call.word(0));
    const int level = nextShape(tamling["level"].toInt());
    if (!level) throw Refusal{"It likes itself just the way it is."};
    pay(player, "platinum", tamling["valor_to_evolve"].toInt());
    return raise(player, call.word(0), level, true);
}

// A bonus for each level just gained, on the stat where the wheel stops.
static Value buyBonus(const Call& call) {
    Value& player = call.player();
    Value gained = Value::object();
    change(player, "tamlings", call.word(0), [&](Value& tamling) {
        const int due = tamling["bonus_due"].toInt();
        if (due <= 0) throw Refusal{"There is nothing to add just now."};
        pay(player, "platinum", due * gameData("world/economy")["PRICES"]["advanced_train"].toInt());
        Value extra = tamling["extra"];
        std::vector<std::string> left;  // no stat gets a second bonus before all have one
        for (int i = 0; i < due; ++i) {
            if (left.empty()) left = statNames();
            const auto next = left.begin() + dice().whole(0, int(left.size()) - 1);
            const std::string stat = *next;
            left.erase(next);
            const int points = stat == "max_health" ? 3 : 1;  // health needs more points to matter
            gained.set(stat, gained.at(stat).toInt() + points);
            extra.set(stat, extra.at(stat).toInt() + points);
        }
        tamling.set("extra", extra)
            .set("advanced_trains", tamling["advanced_trains"].toInt() + due)
            .remove("bonus_due");
    });
    return Value::list({message("RESULT", gained), info(player, call.word(0))});
}

// ---- relics and moves ----------------------------------------------------------------------------

static const Value& relic(const std::string& id) {
    for (const Value& one : gameData("world/economy")["relics"].items())
        if (one["relic_id"].toText() == id) return one;
    throw Refusal{"Nobody has ever seen such a relic."};
}
static Value relics(const Call& call) {
    Value all = Value::list();
    for (const auto& [id, hash, count] : call.player()["relics"].members())
        all.add(Value(relic(id)).set("count", count));
    return Value::list({message("RESULT", all)});
}
static Value equip(const Call& call) {  // "/training/equip_relic/1001001/0/201"; the old relic is lost
    Value& player = call.player();
    const std::string id = call.word(0), slot = call.word(1);
    const Value& what = relic(call.word(2));
    change(player, "relics", call.word(2),
           [](Value& count) { count = count.toInt() > 1 ? Value(count.toInt() - 1) : Value(); });
    change(player, "tamlings", id, [&](Value& tamling) {
        const int level = tamling["level"].toInt();
        Value worn = tamling["relics"];
        if (slot.size() != 1 || !std::isdigit(uint8_t(slot[0])) ||
            Value(slot).toInt() >= fight::relicSlotsAt(level))
            throw Refusal{"There is no room for a relic yet."};
        if (level < what["level"].toInt())
            throw Refusal{what["name"].toText() + " is for Tamlings of level " + what["level"].toText() +
                          "."};
        for (const auto& [at, hash, other] : worn.members())
            if (what["unique"].toBool() && at != slot && other == what["relic_id"])
                throw Refusal{"Nobody can wear two of these."};
        tamling.set("relics", worn.set(slot, what["relic_id"]));
    });
    count(player, "relic");
    return answer({}, info(player, id));
}

static Value enchant(const Call& call, const char* currency, const char* price) {
    Value& player = call.player();
    const std::string id = call.word(0);
    const Value tamling = tamlingData(player, id);
    const auto& moves = tamling["abilities"].items();
    const auto move = std::find_if(moves.begin(), moves.end(),
                                   [&](auto& m) { return m["ability_id"].toInt() == call.number(1); });
    if (move == moves.end() || !(*move)["enchant"]["enchantable"].toBool())
        throw Refusal{"That cannot be enchanted."};
    const int cost = (*move)["enchant"].at(price).toInt();
    pay(player, currency, cost);
    change(player, "tamlings", id, [&](Value& t) {
        Value enchanted = t["enchanted"];
        t.set("enchanted", enchanted.add(call.number(1)));
    });
    count(player, "enchant");
    return answer({{std::string(currency) == "gold" ? "spent_gold" : "spent_platinum", cost}},
                  info(player, id));
}

static Value capture(const Call& call) {  // buys another try, which never fails
    return answer({{"spent_platinum", buyCapture(call.player())}});
}

// ---- trainers ------------------------------------------------------------------------------------

static const Value& friendly(const std::string& fbid) {
    for (const Value& person : gameData("world/neighbours")["friends"].items())
        if (person["fbid"].toText() == fbid) return person;
    throw Refusal{"That friend is not at home."};
}
static Value trainers(const Value& player) {
    Value free = Value::list(), assigned = Value::object(), taught = Value::list();
    std::set<std::string> busy;
    for (const auto& [id, hash, tamling] : player["tamlings"].members()) {
        if (!tamling.has("trainer")) continue;
        busy.insert(tamling["trainer"]["fbid"].toText());
        assigned.set(id,
                     Value().set("fbid", tamling["trainer"]["fbid"]).set("stat", tamling["trainer"]["stat"]));
        taught.add(tamlingData(player, id));
    }
    for (const Value& person : gameData("world/neighbours")["friends"].items())
        if (!busy.count(person["fbid"].toText())) free.add(person["fbid"]);
    return message("TRAINERS",
                   Value().set("trainers", free).set("assigned", assigned).set("tamlings", taught));
}
static Value assign(const Call& call) {  // "/trainers/assign/900000001620107/1001001/speed"
    Value& player = call.player();
    const Value& person = friendly(call.word(0));
    const std::string stat = call.word(2);
    const auto stats = statNames();
    if (!std::count(stats.begin(), stats.end(), stat)) throw Refusal{"Nobody can teach that."};
    for (const auto& [id, hash, tamling] : player["tamlings"].members())
        if (tamling["trainer"]["fbid"] == person["fbid"])
            throw Refusal{person["first_name"].toText() + " is already training somebody."};
    change(player, "tamlings", call.word(1), [&](Value& tamling) {
        tamling.set("trainer", Value().set("fbid", person["fbid"]).set("stat", stat));
    });
    count(player, "trainer");
    return answer({}, trainers(player));
}
static Value unassign(const Call& call) {
    Value& player = call.player();
    pay(player, "platinum", gameData("world/economy")["PRICES"]["remove_trainer"].toInt());
    change(player, "tamlings", call.word(0), [](Value& tamling) {
        if (!tamling.has("trainer")) throw Refusal{"It has no trainer but you."};
        tamling.remove("trainer");
    });
    return answer();
}

static const Commands commands{
    {"/training/manage_party/", pages},
    {"/training/paged/", pages},
    {"/training/info/", [](const Call& c) { return answer({}, info(c.player(), c.word(0))); }},
    {"/training/train/", train},
    {"/training/train_tp/",
     [](const Call& c) { return buyLevel(c, "training_points", "training_points_needed"); }},
    {"/training/train_valor/", [](const Call& c) { return buyLevel(c, "platinum", "valor_to_level"); }},
    {"/training/evolve_valor/", buyShape},
    {"/training/advanced_train_valor/", buyBonus},
    {"/training/relics", relics},
    {"/training/equip_relic/", equip},
    {"/training/enchant/", [](const Call& c) { return enchant(c, "gold", "minor_currency"); }},
    {"/player_flash/purchase_enchant_ability/",
     [](const Call& c) { return enchant(c, "platinum", "credits"); }},
    {"/training/capture", capture},
    {"/trainers/assigned", [](const Call& c) { return answer({}, trainers(c.player())); }},
    {"/trainers/assign/", assign},
    {"/trainers/remove/", unassign}};
static const OlderCommands older{{"/player_tamling/setorder/", setOrder}};

}  // namespace sandbox::training
