/*
 * Counts arena fights, gives their prizes, and answers the lobby, the leaderboard and the search
 * for an opponent. The numbers live in the player's Value: beginWeek clears those of a past week
 * or day, countArena adds a fight, and awardArena reads the result, so it comes after countArena.
 * The day's mystery prize and the neighbours' wins come from seeds made of the date, so they are
 * worked out again instead of stored. The match server pairs two players who seek the same, or
 * gives one alone a fight.
 */
#include "sandbox/lines/arena.h"
#include <algorithm>
#include "platform/base/clock.h"
#include "sandbox/commands.h"
#include "sandbox/lines/fights.h"
#include "sandbox/lines/seeker.h"
#include "sandbox/world.h"

namespace sandbox {

static constexpr int aDay = 86'400, aWeek = 7 * aDay;
static int64_t now() { return platform::wallTime() / 1000; }
static const Value& rules(const std::string& arena) { return gameData("world/economy")["arenas"].at(arena); }

// Must run before these numbers are read or counted. Weeks and days are whole ones of the wall
// clock, not spans since the player's last visit. A player without a mark counts as of the current
// week and day, so nothing is cleared and only the mark is set.
void beginWeek(Value& player) {
    const int64_t week = now() / aWeek, day = now() / aDay;
    // The game keeps every value that it is not sent again, so all are sent.
    const Value fresh =
        Value().set("wins", 0).set("losses", 0).set("longest_streak", 0).set("current_streak", 0);
    if (player["arena_week"].toLong(week) != week) {
        // A fresh row has no best_paid, so the streak prizes of valor can be won again.
        player.set("weekly", Value().set("brindle", fresh).set("rk", fresh).set("valor", fresh));
        player.set("valor_earned", Value().set("brindle", 0).set("rk", 0));
        Value stats = player["stats"];
        player.set("stats", stats.set("weekly_pvp_wins", 0).set("weekly_pvp_losses", 0));
    }
    if (player["arena_day"].toLong(day) != day) player.set("daily", fresh);
    player.set("arena_week", week).set("arena_day", day);
}

// ---- counting -----------------------------------------------------------------------------------

static Value counted(Value row, bool won) {
    const char* what = won ? "wins" : "losses";
    // With a current streak of 2 and a longest of 5, a win gives 3 and 5, a loss 0 and 5.
    const int streak = won ? row["current_streak"].toInt() + 1 : 0;
    return row.set(what, row.at(what).toInt() + 1)
        .set("current_streak", streak)
        .set("longest_streak", std::max(streak, row["longest_streak"].toInt()));
}

// Platinum for a win, up to the week's maximum.
static int platinumFor(Value& player, const std::string& arena, const std::string& game) {
    int platinum = rules(arena)["win"]["valor"].toInt();
    if (arena != "valor") return platinum;
    Value earned = player["valor_earned"];
    const int before = earned.at(game).toInt(), cap = playerData(player)["valor"]["cap"].toInt();
    // Near the maximum a win pays only the rest: with a cap of 100, 95 earned and 10 for a win, 5
    // are paid. If more than the cap has been earned, the lower bound makes it 0.
    platinum = std::clamp(cap - before, 0, platinum);
    player.set("valor_earned", earned.set(game, before + platinum));
    return platinum;
}

Value countArena(Value& player, const std::string& arena, const std::string& game, bool won) {
    beginWeek(player);
    if (arena == "daily")
        player.set("daily", counted(player["daily"], won));
    else {
        // Valor fights share one row whatever the game; in the other weekly arenas each game has
        // its own.
        const std::string track = arena == "valor" ? arena : game;
        Value weekly = player["weekly"];
        player.set("weekly", weekly.set(track, counted(weekly.at(track), won)));
    }
    Value stats = player["stats"], rewards = Value::list();
    const char* what = won ? "weekly_pvp_wins" : "weekly_pvp_losses";
    player.set("stats", stats.set(what, stats.at(what).toInt() + 1));
    if (const int platinum = won ? platinumFor(player, arena, game) : 0)
        rewards.add(give(player, Value().set("type", "valor").set("count", platinum)));
    return rewards;
}

// ---- prizes -------------------------------------------------------------------------------------

// The mystery Tamling of the day.
static Value mystery(int64_t day) {
    // The day is the seed, so all players get the same one, and the lobby can name yesterday's
    // without a record of it.
    platform::Random luck{uint64_t(day)};
    Value prize = rules("daily")["mystery"];
    return prize.set("type", "tamling").set("id", luck.whole(1, 24));
}
static Value dailyRewards() {
    Value all = rules("daily")["rewards"];
    return all.add(mystery(now() / aDay));
}

// Call it after a win only: a loss leaves the number of wins as it is, so a daily or weekly prize
// would be given again.
void awardArena(Value& player, const std::string& arena, const std::string& game) {
    const auto award = [&](const char* name, const Value& reward) {
        tell(player, message(name, Value().set("reward", give(player, reward))));
    };
    if (arena == "valor") {  // its prizes can be won once a week
        Value weekly = player["weekly"], mine = weekly["valor"];
        const int streak = mine["current_streak"].toInt();
        const Value& prize = rules("valor")["streaks"].at(std::to_string(streak));
        // best_paid stops a second payment for a streak reached again: after a paid 3 and a loss,
        // the next 3 gives nothing, but a longer streak that has a prize still pays.
        if (prize.isNull() || mine["best_paid"].toInt() >= streak) return;
        player.set("weekly", weekly.set("valor", mine.set("best_paid", streak)));
        return award("VALOR_STREAK_REWARD", Value().set("type", "valor").set("count", prize["valor"]));
    }
    const bool daily = arena == "daily";
    const int wins = (daily ? player["daily"] : player["weekly"].at(game))["wins"].toInt();
    const Value prizes = daily ? dailyRewards() : rules("normal")["rewards"];
    // The field is called streak, but it is compared with all wins of the day or week, which a
    // loss does not reset.
    for (const Value& reward : prizes.items())
        if (reward["streak"].toInt() == wins) award(daily ? "DAILY_REWARD" : "WEEKLY_REWARD", reward);
}

// ---- the lobby ----------------------------------------------------------------------------------

static Value lobby(const Call& call) {
    Value& player = call.player();
    beginWeek(player);
    const Value told = playerData(player);
    Value news;
    if (call.word(0) == "daily") {
        const Value yesterday =
            creature(Value().set("tamling_id", mystery(now() / aDay - 1)["id"]).set("level", 1));
        news = message(
            "BATTLE_ARENA_REWARDS_DAILY",
            Value()
                .set("time", aDay - now() % aDay)
                .set("rewards", dailyRewards())
                .set("last_rewards", Value::list({Value().set("large_image", yesterday["sprite_back"])})));
    } else
        news = message("BATTLE_ARENA_REWARDS",
                       Value().set("time", aWeek - now() % aWeek).set("rewards", rules("normal")["rewards"]));
    return answer({{"tamlings", teamData(player)},
                   {"valor", told["valor"]},
                   {"weekly", player["weekly"]},
                   {"daily", player["daily"]}},
                  news);
}

Value cardOf(const Value& player) {
    Value card = appearance(player), team = Value::list();
    for (const auto& [name, hash, count] : player["stats"].members())
        if (name.find("pvp") != name.npos) card.set(name, count);
    // Each edition's leaderboard counts its own arena.
    card.set("weekly_pvp_wins", player["weekly"].at(player["game"].toText("brindle"))["wins"].toInt());
    // Tamlings with no order, or one below 0, are left out of the team. The others are added as
    // they come, not sorted by it.
    for (const auto& [id, hash, tamling] : player["tamlings"].members())
        if (tamling["order"].toInt(-1) >= 0) team.add(tamling);
    return friendData(card.set("tamlings", Value().set("brindle", team)));
}
// Neighbours fight, too, and end each week with a different number of wins.
static Value rival(Value person) {
    // The seed holds for a whole week, so the final number of wins is fixed and the shown one
    // grows with time: with 9 stored and a factor of 2, the final number is 20, and 10 are shown
    // at midweek.
    platform::Random luck{uint64_t(now() / aWeek * 1000 + person["pid"].toInt())};
    const double all = luck.real(0.5, 3) * (1 + person["weekly_pvp_wins"].toInt());
    return friendData(person.set("weekly_pvp_wins", int(all * double(now() % aWeek) / aWeek)));
}
static Value leaderboard(const Call& call) {
    Value& player = call.player();
    beginWeek(player);
    Value rows = Value::list();
    for (const Value& person : gameData("world/neighbours")["friends"].items()) rows.add(rival(person));
    for (const Value& person : friendsOf(player).items())
        if (Value* other = playerOf(person["pid"].toInt())) {
            beginWeek(*other);  // the other player may not have been online this week
            rows.add(cardOf(*other));
        }
    return answer({}, message("BATTLE_ARENA_LEADERBOARD",
                              Value().set("leaderboard", rows).set("self", cardOf(player))));
}
static Value statsOf(const Call& call) {
    for (const Value& person : gameData("world/neighbours")["friends"].items())
        if (person["pid"].toInt() == call.number(0)) return Value::list({message("RESULT", rival(person))});
    if (const Value* player = playerOf(call.number(0)))
        return Value::list({message("RESULT", cardOf(*player))});
    throw Refusal{"Nobody knows this player."};
}

// ---- the match server: a single player meets a trainer after a moment ---------------------------

namespace {

struct Challenger final : Seeker {
    using Seeker::Seeker;
    void find(const Value& player, const Value& command) override {
        const std::string arena = command["arena"].toText(), game = command["game"].toText("brindle");
        if (gameData("world/economy")["arenas"].at(arena).isNull())
            return apologise("There is no such arena.");
        if (!canFight(player)) return apologise("Your Tamlings are too tired to fight.");
        // The key holds arena and game, so both must be the same for two players to meet. names[0]
        // goes to the one who waited, since that player is the first argument of arenaFight.
        if (const Ref<Seeker> other = wait(arena + " " + game)) {
            const Match::Names names = arenaFight(*playerOf(other->pid()), player, arena, game);
            other->meet(names[0]);
            return meet(names[1]);
        }
        // In these seconds another challenger may have come or the player may be gone, so both are
        // checked again, and the player is looked up anew by pid.
        after(this, dice().real(3, 7), [this, arena, game] {
            if (const Value* alone = playerOf(pid()); alone && waits()) meet(arenaFight(*alone, arena, game));
        });
    }
    void noSession() override { apologise("Please log in again."); }
    void apologise(const char* why) {
        stop("SERVER_MESSAGE", {{"message", why}, {"time", 5}, {"abort", true}});
    }
};

// Enters the match server in the table under the name that whereToSeek asks for, so the two must
// change together.
const LineServer arenaServer("arena", [](int fd) -> Ref<Guest> { return make<Challenger>("arena", fd); });

}  // namespace

static Value whereToSeek(const Call& call) {
    call.player();
    return answer({{"host", address("arena")}});
}
static const Commands arenaCommands{{"/battle_arena/player", lobby},
                                    {"/battle_arena/leaderboard", leaderboard},
                                    {"/battle_arena/stats/", statsOf},
                                    {"/battle_arena/server/", whereToSeek}};

}  // namespace sandbox
