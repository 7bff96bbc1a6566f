// Searches: a spot hides a wild Tamling, gold or an item.
#include <cmath>
#include "platform/base/clock.h"
#include "sandbox/lines/fights.h"
#include "sandbox/commands.h"

namespace sandbox::harvest {

// A random name, weighted by the numbers: {"122": 5, "101": 1}
static std::string drawn(const Value& often) {
    int all = 0;
    for (const auto& [what, hash, times] : often.members()) all += times.toInt();
    int left = platform::dice().whole(1, std::max(all, 1));
    for (const auto& [what, hash, times] : often.members()) {
        left -= times.toInt();
        if (left <= 0) return what;
    }
    return "";
}
static Value found(Value& player, const Value& place) {
    const Value& gold = place["minor_currency"];
    const int lying = platform::dice().whole(gold.at(0).toInt(), gold.at(1).toInt());
    const int coins = int(std::lround(lying * traitEffect(player, "gold", 1)));
    earn(player, "gold", coins);
    Value result = Value().set("harvest", "normal").set("minor_currency", coins);
    if (platform::dice().real() < place["item"].toDouble()) {
        const std::string id = drawn(place["items"]);
        give(player, Value().set("type", "item").set("id", id));
        for (const Value& item : gameData("world/economy")["items"].items())
            if (item["item_id"].toText() == id)
                result.set("item", Value(item).set("type", "item").set("item_count", 1));
    }
    return result;
}

static Value harvest(const Call& call) {  // "/map/harvest/2/83/196"
    Value& player = call.player();
    const std::string zone = call.word(0), cell = call.word(1) + "/" + call.word(2);
    const std::string kind = gameData("world/places").at(zone)["search"].at(cell).toText();
    if (kind.empty() || player["zone"].toText() != zone) throw Refusal{"There is nothing here."};
    const Value& place = gameData("world/search")["places"].at(kind);
    const std::string searched = "search." + zone + "/" + cell;
    if (secondsLeft(player, searched, place["back_after"].toInt()))
        throw Refusal{"Nothing has grown back yet."};

    const bool fight = platform::dice().real() < place["fight"].toDouble();
    const Value result = fight ? wildFight(player, zone, kind).set("harvest", "fight") : found(player, place);
    if (platform::dice().real() < traitEffect(player, "gem_in_search", 0)) {  // in addition to a Tamling
        earn(player, "tamling_gems", 1);
        const Value held = Value().set("amount", player["tamling_gems"]);
        tell(player, message("PLAYER", Value().set("tamling_gems", held)));
    }
    stamp(player, searched);
    count(player, "search");
    count(player, "search." + kind);
    Value stats = player["stats"];
    player.set("stats", stats.set("harvests", stats["harvests"].toInt() + 1));
    gainRank(player, gameData("world/economy")["player"]["xp"]["search"].toInt());
    return Value::list({message("RESULT", result)});
}

// ---- the well and the chest ----------------------------------------------------------------------

static void onceIn(Value& player, const char* what, const Value& every, const char* refusal) {
    if (secondsLeft(player, what, every.toInt())) throw Refusal{refusal};
    stamp(player, what);
    count(player, what);
}
static Value wish(const Call& call) {
    Value& player = call.player();
    const Value& well = gameData("world/economy")["wish"];
    onceIn(player, "wish", well["every"],
           "One wish a day is granted, and yours was lovely. Come back tomorrow.");
    double left = platform::dice().real();
    Value drawn;  // the last one, if the chances add up to less than 1
    for (const Value& reward : well["rewards"].items()) {
        drawn = reward;
        left -= reward["chance"].toDouble();
        if (left <= 0) break;
    }
    return answer({{"reward", give(player, drawn)}});
}
static Value chest(const Call& call) {
    Value& player = call.player();
    const Value& rules = gameData("world/economy")["chest"];
    onceIn(player, "chest", rules["every"], "It is empty, and humming. It fills up again once a week.");
    return answer({{"reward", give(player, rules["reward"])}});
}

static const Commands commands{
    {"/map/harvest/", harvest}, {"/player_flash/wish", wish}, {"/player_flash/chest", chest}};

}  // namespace sandbox::harvest
