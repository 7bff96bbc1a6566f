#include "sandbox/lines/rewards.h"
#include <algorithm>
#include <cmath>
#include "sandbox/commands.h"

namespace sandbox {

using namespace fight;

static const Value& economy() { return gameData("world/economy"); }

// ---- what is counted ----------------------------------------------------------------------------

static void countStats(Value& player, std::initializer_list<const char*> names) {
    Value stats = player["stats"];
    for (const char* name : names) stats.set(name, stats.at(name).toInt() + 1);
    player.set("stats", stats);
}

// ---- after a fight ------------------------------------------------------------------------------

static const char* nameOf(Kind kind) {  // in numbers.json, and of the fact that counts it
    switch (kind) {
        case Kind::Person:
            return "miniboss";
        case Kind::Boss:
        case Kind::Zad:
            return "boss";
        case Kind::Arena:
            return "arena";
        case Kind::Duel:
            return "duel";
        default:
            return "wild";
    }
}

static Value reward(const char* type, int count, const Value& what, const char* picture) {
    return Value().set("type", type).set("count", count).set("name", what).set("small_image", picture);
}

// What the beaten leave: gold, and now and then what they carried.
static Value takeRewards(Value& player, const Value& kind, const Fight& fight, const Side& beaten,
                         int times) {
    Value rewards = Value::list();
    int gold = 0;
    for (const Fighter& foe : beaten.team) {
        gold += kind["gold"].toInt() * (foe.level + numbers().all["gold_plus"].toInt()) * times;
        const Value& carries = speciesData(foe.species)["gives"];
        if (!fight.wild() || carries.isNull() || dice().real() >= numbers().all["gives"].toDouble()) continue;
        for (const Value& item : economy()["items"].items()) {
            if (item["item_id"] != carries) continue;
            Value items = player["items"];
            const std::string id = carries.toText();
            player.set("items", items.set(id, items.at(id).toInt() + 1));
            rewards.add(reward("item", 1, item["name"], "").set("small_image", item["sprite"]));
        }
    }
    if (gold) rewards.add(reward("gold", gold, "Gold", "/game/assets/rewards/Gold.png"));
    earn(player, "gold", gold);
    earn(player, "training_points", kind["training_points"].toInt() * times);
    return rewards;
}

static void keepThings(Value& player, const Side& mine) {
    Value items = player["items"];
    for (const Thing& thing : mine.things) items.set(std::to_string(thing.id), thing.count);
    if (!mine.things.empty()) player.set("items", items);
}

// Wounds and experience; tells the new totals.
static Value keepTeam(Value& player, const Side& mine, double experience) {
    Value totals = Value::object();
    for (const Fighter& f : mine.team) {
        double gained = experience * (f.fought ? 1 : numbers().all["xp"]["bench"].toDouble());
        gained += gained * bonusesOf(f.told)["relics"]["xp"].toDouble() / 100;
        if (player["tamlings"].at(std::to_string(f.id)).isNull()) continue;  // given away meanwhile
        change(player, "tamlings", f.id, [&](Value& t) {
            const int xp = t["xp"].toInt() + int(std::lround(gained));
            t.set("hurt", 1 - double(std::max(0, f.health)) / f.maxHealth).set("xp", xp);
            totals.set(std::to_string(f.id), Value().set("xp", xp));
        });
    }
    return totals;
}

static void countFight(Value& player, const Occasion& occasion, bool won) {
    const std::string kind = nameOf(occasion.kind);
    const bool people = occasion.timed();
    const int row = won ? player["stats"]["current_win_streak"].toInt() + 1 : 0;
    countStats(player, {won ? "wins" : "losses"});
    if (people) countStats(player, {won ? "wins_pvp" : "losses_pvp"});
    if (kind == "wild") countStats(player, {won ? "wins_wild" : "losses_wild"});
    Value stats = player["stats"];
    stats.set("current_win_streak", row);
    stats.set("longest_win_streak", std::max(row, stats["longest_win_streak"].toInt()));
    if (people) count(player, kind);
    if (won) {
        count(player, "win");
        count(player, "win." + kind);
        count(player, "streak", std::max(0, row - fact(player, "streak")));
        const std::string who =
            occasion.boss.empty() ? "guard." + std::to_string(occasion.npc) : "boss." + occasion.boss;
        const bool first = !fact(player, who);
        if (!occasion.boss.empty()) {
            stats.set("boss_" + occasion.boss + "_killed", 1);
            if (first && occasion.boss != "zir") count(player, "bosses");
            count(player, who);
        } else if (occasion.npc) {
            if (first) count(player, "guards");
            count(player, who);
        }
    }
    player.set("stats", stats);
}

Value settle(Value& player, const Occasion& occasion, const Fight& fight, int side) {
    const Side &mine = fight.side(side), &theirs = fight.side(1 - side);
    const bool won = fight.winner() == side, duel = occasion.kind == Kind::Duel;
    const bool away = fight.fled() && fight.winner() < 0;
    const Value& kind = numbers().all["kinds"].at(nameOf(occasion.kind));
    const Value& ranks = economy()["player"]["xp"];
    Value result = Value().set("code", ""), rewards = Value::list();
    keepThings(player, mine);

    // A duel is for fun: nobody is hurt, and nobody grows rich by losing to a friend.
    if (!duel && !occasion.borrowed) {
        int times = 1;
        double experience = 0;
        for (const Fighter& foe : theirs.team) {
            if (foe.told["dark"].toBool()) times = numbers().all["dark"]["rewards"].toInt();
            experience += experienceFor(foe);
        }
        experience *= kind["xp"].toDouble(1) * times * (won ? 1 : numbers().all["xp"]["lost"].toDouble());
        if (away) experience = 0;
        result.set("xp", keepTeam(player, mine, experience));
        if (won && !fight.caught()) rewards = takeRewards(player, kind, fight, theirs, times);
    }
    if (away)
        countStats(player, {"flee"});
    else
        countFight(player, occasion, won);
    if (!occasion.boss.empty() && !won && !fight.fled()) count(player, "lost." + occasion.boss);
    const Value& points = fight.caught() ? ranks["catch"]
                          : won          ? ranks.at(duel ? "duel" : "win")
                                         : ranks["loss"];
    Value told = playerData(player);  // the game adds what the news bring
    told.remove("tamlings");
    if (!away) gainRank(player, points.toInt());
    const Value now = playerData(player);
    for (const char* name : {"level", "xp", "xp_needed", "xp_previous_level"}) told.set(name, now.at(name));
    Value messages =
        Value::list({message("RESULT", result.set("rewards", rewards)), message("PLAYER", told)});
    for (const Value& one : takeNews(player)) messages.add(one);
    return messages;
}

int keepCaught(Value& player, const Fighter& caught) {
    Value tamling = Value().set("tamling_id", caught.species).set("level", caught.level);
    if (caught.told["dark"].toBool()) tamling.set("dark", true);
    tamling.set("hurt", 1 - double(std::max(1, caught.health)) / caught.maxHealth);
    count(player, "catch");
    for (int part : partsOf(caught.element)) count(player, "catch.element." + std::to_string(part));
    countStats(player, {"captured_tamlings"});
    return addTamling(player, tamling);
}
bool spendCapture(Value& player) {
    const int left = player["captures_bought"].toInt();
    if (left > 0) player.set("captures_bought", left - 1);
    return left > 0;
}
void nameCaught(Value& player, int id, std::string_view said) {
    std::string name;
    for (char c : said.substr(0, 20))
        if (std::isalnum(uint8_t(c)) || (c == ' ' && !name.empty())) name += c;
    if (!name.empty()) change(player, "tamlings", id, [&](Value& t) { t.set("name", name); });
}

}  // namespace sandbox
