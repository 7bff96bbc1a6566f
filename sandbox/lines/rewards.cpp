/*
 * Turns a finished fight into changes of the player's data and into two messages, RESULT and
 * PLAYER. settle leads: it takes off used items, then saves wounds, experience and loot, then
 * counts facts. Only after that does it put together what PLAYER tells, and rank points and arena
 * awards come last. The helpers fetch a part of the player, change it and set it back, so their
 * order matters wherever two of them touch the same part. keepCaught has to run before settle when
 * a Tamling was caught, and gives the id that nameCaught needs.
 */
#include "sandbox/lines/rewards.h"
#include <algorithm>
#include <cmath>
#include "sandbox/commands.h"
#include "sandbox/lines/arena.h"

namespace sandbox {

using namespace fight;

// ---- counted facts ------------------------------------------------------------------------------

static void countStats(Value& player, std::initializer_list<const char*> names) {
    Value stats = player["stats"];
    for (const char* name : names) stats.set(name, stats.at(name).toInt() + 1);
    player.set("stats", stats);
}

// ---- after a fight ------------------------------------------------------------------------------

static const char* nameOf(Kind kind) {  // in numbers.json, and in the fact that counts it
    // Zad shares the numbers and counts of a boss. Wild and Tutorial both fall to "wild", so a
    // tutorial counts as a wild fight, though settle looks up its numbers under "tutorial".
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

// The loot of a beaten side: gold, and sometimes an item that one of them carried.
static Value takeRewards(Value& player, const Value& kind, const Fight& fight, const Side& beaten,
                         int times) {
    Value rewards = Value::list();
    int gold = 0;
    for (const Fighter& foe : beaten.team) {
        // With a gold of 3 and a gold_plus of 2, a foe of level 10 adds 3 * 12 = 36, and times
        // multiplies that.
        gold += kind["gold"].toInt() * (foe.level + numbers().all["gold_plus"].toInt()) * times;
        const Value& carries = speciesData(foe.species)["gives"];
        // Each foe that carries something gets its own roll, but only in a wild fight.
        if (fight.wild() && !carries.isNull() && dice().real() < numbers().all["gives"].toDouble())
            rewards.add(give(player, Value().set("type", "item").set("id", carries)));
    }
    // The trait works on the sum, so rounding happens once and not for each foe.
    gold = int(std::lround(gold * traitEffect(player, "gold", 1)));
    if (gold) rewards.add(give(player, Value().set("type", "gold").set("count", gold)));
    earn(player, "training_points", kind["training_points"].toInt() * times);
    return rewards;
}

// Removes only what was used, because another window may have bought more meanwhile.
static void keepThings(Value& player, const Side& mine) {
    Value items = player["items"];
    for (const Thing& thing : mine.things) {
        const std::string id = std::to_string(thing.id);
        // If the fight began with 5 and ended with 3, 2 were used; a player who meanwhile has 9
        // keeps 7. At zero or below the entry goes away.
        const int used = thing.told["item_count"].toInt() - thing.count, left = items.at(id).toInt() - used;
        if (left > 0)
            items.set(id, left);
        else
            items.remove(id);
    }
    player.set("items", items);
}

// Saves wounds and experience, and returns the new totals as the game counts them. The game does not know of
// experience beyond the present level, which waits for the next one.
static Value keepTeam(Value& player, const Side& mine, double experience) {
    Value totals = Value::object();
    for (const Fighter& fighter : mine.team) {
        double gained = experience * (fighter.fought ? 1 : numbers().all["xp"]["bench"].toDouble());
        // The relics' number is a percentage: 200 points with 10 become 220.
        gained += gained * bonusesOf(fighter.told)["relics"]["xp"].toDouble() / 100;
        const bool knowsEverything = fighter.level >= gameData("config")["tamling_level_cap"].toInt();
        // At the level cap only the experience is dropped; the wounds below are still saved.
        if (knowsEverything) gained = 0;
        if (player["tamlings"].at(std::to_string(fighter.id)).isNull()) continue;  // given away meanwhile
        change(player, "tamlings", fighter.id, [&](Value& tamling) {
            const int known = experienceOf(tamling), more = int(std::lround(gained));
            // Wounds are kept as the lost share of health: 30 left of 120 gives 0.75. Health below
            // zero counts as zero, so the share never exceeds 1.
            tamling.set("hurt", 1 - double(std::max(0, fighter.health)) / fighter.maxHealth)
                .set("xp", tamling["xp"].toInt() + more);
            totals.set(std::to_string(fighter.id), Value().set("xp", known + more));
        });
    }
    return totals;
}

// Counts a fight that was won or lost; settle counts a flight without a winner elsewhere, so that
// leaves the streak alone. A loss sets the streak to 0.
static void countFight(Value& player, const Occasion& occasion, bool won) {
    const std::string kind = nameOf(occasion.kind);
    const bool people = occasion.timed();
    const int row = won ? player["stats"]["current_win_streak"].toInt() + 1 : 0;
    countStats(player, {won ? "wins" : "losses"});
    if (people) countStats(player, {won ? "wins_pvp" : "losses_pvp"});
    if (kind == "wild") countStats(player, {won ? "wins_wild" : "losses_wild"});
    // Fetched after countStats has stored its counts, because the set at the end writes the whole
    // object.
    Value stats = player["stats"];
    stats.set("current_win_streak", row);
    stats.set("longest_win_streak", std::max(row, stats["longest_win_streak"].toInt()));
    if (people) count(player, kind);
    if (won) {
        count(player, "win");
        count(player, "win." + kind);
        // Lifts the fact to the longest streak so far: with 3 known, a streak of 5 adds 2 and a
        // streak of 2 adds nothing.
        count(player, "streak", std::max(0, row - fact(player, "streak")));
        const std::string who =
            occasion.boss.empty() ? "guard." + std::to_string(occasion.npc) : "boss." + occasion.boss;
        // Must be asked before who is counted below, or no win would be the first. With neither
        // boss nor npc, who is "guard.0" and stays unused.
        const bool first = !fact(player, who);
        if (!occasion.boss.empty()) {
            stats.set("boss_" + occasion.boss + "_killed", 1);
            // Different bosses are counted once each, except zir, which still gets its own count.
            if (first && occasion.boss != "zir") count(player, "bosses");
            count(player, who);
        } else if (occasion.npc) {
            if (first) count(player, "guards");
            count(player, who);
        }
    }
    player.set("stats", stats);
}

// Experience comes from every beaten opponent; after a lost fight from all that appeared, but less.
static double experienceOf(const Side& theirs, const Value& kind, bool won, int times) {
    double sum = 0;
    for (const Fighter& foe : theirs.team)
        if (won || foe.fought) sum += experienceFor(foe);
    return sum * kind["xp"].toDouble(1) * times * (won ? 1 : numbers().all["xp"]["lost"].toDouble());
}

// The player must be the one on the given side. Wounds, experience and loot are skipped for a
// duel, but it still counts as won or lost and brings rank points.
Value settle(Value& player, const Occasion& occasion, const Fight& fight, int side) {
    const Side &mine = fight.side(side), &theirs = fight.side(1 - side);
    const bool won = fight.winner() == side, duel = occasion.kind == Kind::Duel;
    // A flight is "away" only if nobody won by it; with a winner it is settled as a win or a loss.
    const bool away = fight.fled() && fight.winner() < 0, arena = occasion.kind == Kind::Arena;
    // The first fight always brings enough experience for the first level.
    const char* name = occasion.kind == Kind::Tutorial ? "tutorial" : nameOf(occasion.kind);
    const Value& kind = numbers().all["kinds"].at(name);
    Value result = Value().set("code", ""), rewards = Value::list();
    refresh(player);
    keepThings(player, mine);

    // A duel is for fun: no wounds, and no gold for losing to a friend.
    if (!duel) {
        // The first of the other team decides for all of it.
        const bool dark = theirs.team[0].told["dark"].toBool();
        const int times = dark ? numbers().all["dark"]["rewards"].toInt() : 1;
        // Whoever got away gains nothing, but keepTeam still has to save the wounds.
        result.set("xp", keepTeam(player, mine, away ? 0 : experienceOf(theirs, kind, won, times)));
        // A catch brings experience but no loot.
        if (won && !fight.caught()) rewards = takeRewards(player, kind, fight, theirs, times);
    }
    if (away)
        countStats(player, {"flee"});
    else
        countFight(player, occasion, won);
    if (!occasion.boss.empty() && !won && !fight.fled()) count(player, "lost." + occasion.boss);
    if (arena)
        for (const Value& reward : countArena(player, occasion.arena, occasion.game, won).items())
            rewards.add(reward);

    // The balances here exclude the news that follows, because the game adds that itself.
    Value told = playerData(player);
    const Value all = told["tamlings"];
    told.remove("tamlings");
    // Takes the last of the list, so the caught one must already have been added.
    if (fight.caught()) told.set("tamlings", Value::list({all.items().back()}));  // the new Tamling
    const Value& ranks = gameData("world/economy")["player"]["xp"];
    const char* points = won ? "win" : "loss";
    if (duel && won) points = "duel";
    // The later test wins: a catch counts as "catch" even if the fight was also won. A lost duel
    // stays at "loss".
    if (fight.caught()) points = "catch";
    if (!away) gainRank(player, ranks.at(points).toInt());
    if (arena && won) awardArena(player, occasion.arena, occasion.game);
    return Value::list({message("RESULT", result.set("rewards", rewards)), message("PLAYER", told)});
}

int keepCaught(Value& player, const Fighter& caught) {
    Value tamling = Value().set("tamling_id", caught.species).set("level", caught.level);
    if (caught.told["dark"].toBool()) tamling.set("dark", true);
    // At least 1 health is assumed, so a caught Tamling is never wholly hurt: 0 of 80 is saved as
    // 0.9875.
    tamling.set("hurt", 1 - double(std::max(1, caught.health)) / caught.maxHealth);
    count(player, "catch");
    // An element made of several parts counts once for each of them.
    for (int part : partsOf(caught.element)) count(player, "catch.element." + std::to_string(part));
    countStats(player, {"captured_tamlings"});
    return addTamling(player, tamling);
}
// Returns whether there was one to spend; with none left, nothing changes.
bool spendCapture(Value& player) {
    const int left = player["captures_bought"].toInt();
    if (left > 0) player.set("captures_bought", left - 1);
    return left > 0;
}
void nameCaught(Value& player, int id, std::string_view said) {
    // The text is cut to 20 bytes before other signs are dropped, so " Rex-2!" becomes "Rex2". A
    // space counts only after a first letter or digit. If nothing remains, the Tamling keeps the
    // name it had.
    std::string name;
    for (char c : said.substr(0, 20))
        if (std::isalnum(uint8_t(c)) || (c == ' ' && !name.empty())) name += c;
    if (!name.empty()) change(player, "tamlings", id, [&](Value& t) { t.set("name", name); });
}

}  // namespace sandbox
