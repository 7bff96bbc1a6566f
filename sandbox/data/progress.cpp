/*
 * Turns what a player has done into quests, feats, ranks and rewards, and gathers the messages
 * about them. Counted facts are the base: count() raises one and sets a flag, fact() reads counted
 * and derived ones alike, and holds() compares them with the conditions of a quest. Nothing is
 * finished at the moment of counting. takeNews() does that later: it completes what has been
 * reached, lets give() and gainRank() credit the player, and then empties the waiting messages and
 * flags. The whole state is in the player's Value.
 */
#include "sandbox/data/progress.h"
#include <algorithm>
#include <set>
#include "platform/base/clock.h"
#include "sandbox/fight/foes.h"

namespace sandbox {

// ---- facts ---------------------------------------------------------------------------------------

static int differentElements(const Value& player) {
    // An element can consist of several parts. The set keeps each part once, so a further tamling
    // raises the result only by the parts that no other has brought yet.
    std::set<int> elements;
    for (const auto& [id, hash, tamling] : player["tamlings"].members())
        for (int part :
             fight::partsOf(fight::speciesData(tamling["tamling_id"].toInt())["element_id"].toInt()))
            elements.insert(part);
    return int(elements.size());
}
// A tamling with a negative "order" belongs to the player but is not in the team.
static int teamSize(const Value& player) {
    const auto& all = player["tamlings"].members();
    return int(std::count_if(all.begin(), all.end(), [](auto& t) { return t.value["order"].toInt() >= 0; }));
}
// True while someone in the team has "hurt" of 1 or more and "saw_tamling_die" is still zero. It
// is worked out anew on each call, so it turns false again when either of these changes.
static bool firstFaint(const Value& player) {
    const auto& all = player["tamlings"].members();
    return !player["stats"]["saw_tamling_die"].toInt() && std::ranges::any_of(all, [](const auto& tamling) {
        return tamling.value["order"].toInt() >= 0 && tamling.value["hurt"].toDouble() >= 1;
    });
}

// The names tested here are derived from the player's present state and go before counted ones: a
// count stored under "rank" or "team" would not be read. Yes-or-no facts become 1 or 0, so that
// rules can compare them with a number like the rest.
int fact(const Value& player, std::string_view name) {
    if (name == "rank") return player["level"].toInt();
    if (name == "tutorial") return player["stats"]["completed_tutorial"].toInt();
    if (name == "ashore") return player["run_mini_tutorial"].toBool();
    if (name == "away") return player["away"].toInt();
    if (name == "first_faint") return firstFaint(player);
    if (name == "team") return teamSize(player);
    if (name == "elements") return differentElements(player);
    // "open.44" asks whether "zone.44" is among the unlocks; 5 is the length of "open.".
    if (name.starts_with("open.")) return has(player, "unlocks", "zone." + std::string(name.substr(5)));
    return player["facts"].at(name).toInt();
}
// The flag "news_of_quests" makes the next takeNews() look for finished quests and feats. A fact
// that is changed without it would go unnoticed until something else is counted.
void count(Value& player, std::string_view name, int more) {
    Value facts = player["facts"];
    player.set("facts", facts.set(name, facts.at(name).toInt() + more)).set("news_of_quests", true);
}
// Must look before it counts: "different" goes up only while "name" is still at zero. Two visits
// told as ("zones", "zone.44") leave "zones" at 1 and "zone.44" at 2.
void countEach(Value& player, std::string_view different, std::string_view name) {
    if (!fact(player, name)) count(player, different);
    count(player, name);
}
// All facts of "when" must have reached their numbers, and none of "before" may have. With
// {"when": {"win": 3}, "before": {"boss.zir": 1}} it holds from the third win until boss.zir is
// counted once. An empty part sets no condition.
bool holds(const Value& player, const Value& rule) {
    const auto reached = [&](const Value::Member& f) { return fact(player, f.name) >= f.value.toInt(); };
    const auto &when = rule["when"].members(), &before = rule["before"].members();
    return std::all_of(when.begin(), when.end(), reached) &&
           std::none_of(before.begin(), before.end(), reached);
}

// ---- rewards -------------------------------------------------------------------------------------

static const Value& find(const Value& list, std::string_view key, const Value& id) {
    // Ids are compared as whole numbers. An id that is not in the list ends the command with a
    // Refusal, so callers need not test the result.
    for (const Value& one : list.items())
        if (one.at(key).toInt() == id.toInt()) return one;
    throw Refusal{"There is no such thing."};
}
// "a.png" becomes "a_large.png"; a name without ".png" stays as it is.
static std::string largeOf(std::string picture) {
    const size_t end = picture.rfind(".png");
    return end == picture.npos ? picture : picture.insert(end, "_large");
}
// Fills in only what the reward does not bring along. "small_image" decides for both pictures: if
// it is there, "large_image" is not touched either. The number goes before the name only from 2
// on, as in "2 Gems".
static void describe(Value& reward, std::string_view name, const std::string& picture,
                     const std::string& large) {
    const int count = reward["count"].toInt();
    if (!reward.has("name"))
        reward.set("name", (count > 1 ? std::to_string(count) + " " : "") + std::string(name));
    if (!reward.has("small_image")) reward.set("small_image", picture).set("large_image", large);
}

// Credits the reward first and describes it after that; the returned Value is the reward with what
// was added. The type selects the way: a pack or thing is counted in its bag, a tamling is added,
// and what is left is taken for a currency.
Value give(Value& player, Value reward) {
    const std::string type = reward["type"].toText();
    // A missing count, zero or a negative one gives one piece, so a reward cannot take anything
    // away.
    const int count = std::max(1, reward["count"].toInt(1));
    reward.set("count", count);
    const Value& economy = gameData("world/economy");
    const auto& boxes = economy["packs"].items();
    const auto box = std::find_if(boxes.begin(), boxes.end(),
                                  [&](auto& b) { return b["id"].toInt() == reward["id"].toInt(); });
    // Packs are given as items but listed apart from them, so they are looked for first. The test
    // of the type is needed because the search above runs for every reward, and a relic may have
    // the same id as a pack.
    if (type == "item" && box != boxes.end()) {
        Value held = player["items"];
        const std::string id = reward["id"].toText(), picture = (*box)["sprite"].toText();
        player.set("items", held.set(id, held.at(id).toInt() + count));
        describe(reward, (*box)["title"].text(), picture, picture);
    } else if (type == "item" || type == "relic") {
        // The plural names both the list of the economy and the player's own bag: "relic" leads to
        // "relics", where the key is "relic_id".
        const std::string bag = type + "s";
        const Value& what = find(economy.at(bag), type + "_id", reward["id"]);
        const std::string id = reward["id"].toText();
        Value held = player.at(bag);
        player.set(bag, held.set(id, held.at(id).toInt() + count));
        const std::string picture = what["sprite"].toText();
        describe(reward, what["name"].toText(), picture, largeOf(picture));
    } else if (type == "tamling") {
        const Value tamling =
            Value().set("tamling_id", reward["id"]).set("level", reward["tamling_level"].toInt(1));
        const Value shown = creature(tamling);
        // Asked before addTamling(), so that an unknown id adds nothing.
        if (shown.isNull()) throw Refusal{"There is no such Tamling."};
        reward.set("player_tamling_id", addTamling(player, tamling));
        describe(reward, shown["evolution_name"].text(), shown["sprite_avatar"].toText(),
                 shown["sprite_house"].toText());
    } else {
        earn(player, type, count);
        // Comes after earn(), so that the message carries the new amount.
        if (type == "virtue") tell(player, message("PLAYER_VIRTUE", virtueData(player)));
        static const std::pair<std::string_view, const char*> pictures[] = {{"gold", "Gold"},
                                                                            {"gems", "Gems"},
                                                                            {"valor", "Platinum"},
                                                                            {"tamling_gems", "TamlingGems"},
                                                                            {"virtue", "Virtue"}};
        // A currency that is not in this table is credited all the same, but gets no name or
        // picture here.
        for (const auto& [name, picture] : pictures)
            if (type == name) {
                const std::string path = std::string("/game/assets/rewards/") + picture;
                describe(reward, type == "tamling_gems" ? "Tamling Gems" : picture, path + ".png",
                         path + "_large.png");
            }
    }
    return reward;
}

// "xp" is a running total and is not set back at a new rank. One call can pass several ranks, each
// with its own gift and its own entry in "ranks_reached", which takeNews() turns into a "RANK"
// message.
void gainRank(Value& player, int experience, const char* reason) {
    int level = player["level"].toInt(1);
    const int xp = player["xp"].toInt() + experience;
    const Value& rules = gameData("world/economy")["player"];
    const Value& gifts = rules["rank_up"];
    // If "each" were 50, rank 1 would end at 50 * 1 * 2 = 100 and rank 2 at 50 * 2 * 3 = 300, so
    // 320 points lead from rank 1 to rank 3. "each" must be above zero, or the loop would find no
    // end.
    while (xp >= rules["xp_of_rank"]["each"].toInt() * level * (level + 1)) {
        ++level;
        // The level has gone up already, so it is the new rank that counts: 5, 10, 15 and so on
        // bring the gift of "every_fifth".
        const Value& gift = level % 5 ? gifts : gifts["every_fifth"];
        earn(player, "valor", gift["valor"].toInt());
        // Only tells that a trait belongs to this rank; none is learned here.
        const bool trait =
            std::ranges::any_of(gameData("world/economy")["traits"].items(),
                                [level](const Value& pair) { return pair["rank"].toInt() == level; });
        Value reached = player["ranks_reached"];
        player.set("ranks_reached", reached.add(Value()
                                                    .set("level", level)
                                                    .set("valor", gift["valor"])
                                                    .set("talent", trait)
                                                    .set("reason", reason)));
    }
    player.set("xp", xp).set("level", level).set("news_of_player", true);
}

// ---- quests --------------------------------------------------------------------------------------

static int64_t today() { return platform::wallTime() / 86'400'000; }

// The quest that a line shows: the same as before, or else the first that may begin.
static Value shown(const Value& player, const std::string& line) {
    const Value &quests = gameData("world/quests"), &before = player["quests"].at(line);
    Value next, daily;
    // The line "special" has a quest of the day besides its list, until "done_today" has today's
    // number.
    if (line == "special" && player["done_today"].toLong() != today()) {
        const auto& all = quests["today"].items();
        // The number of the day picks the entry, the same one for all players: with 7 entries, day
        // 20001 gives entry 2. The list must not be empty, since its size is the divisor. The
        // "day" set here is what tells such a quest from a listed one later.
        daily = Value(all[size_t(today()) % all.size()]).set("day", today());
        // Begun means that the fact has grown since progressOf() noted it. Only then does the
        // quest of the day go before the listed ones; otherwise it is shown when none of those may
        // begin.
        const bool begun = fact(player, daily["counts"].text()) > before["from"].toInt();
        if (before["day"] == daily["day"] && begun) return daily;
    }
    for (const Value& quest : quests.at(line).items()) {
        // This test also applies to the quest shown before: it gives way when it has been finished
        // or when its conditions no longer hold.
        if (fact(player, "quest." + quest["aid"].toText()) || !holds(player, quest)) continue;
        if (quest["aid"] == before["aid"]) return quest;
        if (next.isNull()) next = quest;
    }
    return next.isNull() ? daily : next;
}

// The fact that the quest counts, since the quest appeared if it says so.
static int progressOf(Value& player, const std::string& line, const Value& quest) {
    // Besides working out the progress, this notes in "quests" which quest the line shows, and
    // shown() relies on that note to stay with it. That is why the player cannot be const here.
    const int counted = fact(player, quest["counts"].text());
    Value begun = player["quests"], mine = begun.at(line);
    // The day is compared too, so a quest that returns on another day starts afresh.
    if (mine["aid"] != quest["aid"] || mine["day"] != quest["day"]) {
        mine = Value().set("aid", quest["aid"]).set("day", quest["day"]);
        // With "from_now", a player who has 7 wins at first sight starts at 0, and 9 wins make a
        // progress of 2. Without it earlier wins count as well.
        mine.set("from", quest["from_now"].toBool() ? counted : 0);
        player.set("quests", begun.set(line, mine));
    }
    return std::clamp(counted - mine["from"].toInt(), 0, quest["progress_max"].toInt());
}
static Value describeQuest(Value quest, const std::string& line, int progress) {
    // These fields serve only the choosing and counting here, so they are left out of what is
    // told.
    for (const char* own : {"counts", "from_now", "when", "before", "day"}) quest.remove(own);
    return quest.set("progress", progress)
        .set("progress_text", std::to_string(progress) + "/" + quest["progress_max"].toText())
        .set("sprite_book", "/game/assets/achievements/book/" + line + ".png")
        .set("sprite_small", "/game/assets/achievements/small/" + line + ".png");
}

// Also the order in which finished() goes through the lines and gives their rewards.
static constexpr const char* lines[] = {"creature", "story", "item", "battle", "special"};

// Empty until the tutorial is completed. A line with nothing to show is left out.
Value questLine(Value& player) {
    Value all = Value::object();
    if (!fact(player, "tutorial")) return all;
    for (const std::string line : lines)
        if (const Value quest = shown(player, line); !quest.isNull())
            all.set(line, describeQuest(quest, line, progressOf(player, line, quest)));
    return all;
}

// Completes all quests that are done by now, and gives their rewards.
static Value finished(Value& player) {
    Value all = Value::list();
    // Expects a quest or feat that already has its "reward_" fields, and passes them to give().
    // The caller must have noted it as done, since nothing here prevents a second reward.
    const auto finish = [&](const Value& told) {
        give(player, Value()
                         .set("type", told["reward_type"])
                         .set("count", told["reward_count"])
                         .set("id", told["reward_id"]));
        all.add(Value(told).set("completed", 1));
        player.set("news_of_player", true);
    };
    // After each finished quest the line is asked again, because the next one may be fulfilled
    // already by what was counted before.
    for (const std::string line : lines)
        for (Value quest = shown(player, line); !quest.isNull(); quest = shown(player, line)) {
            const int progress = progressOf(player, line, quest);
            if (progress < quest["progress_max"].toInt()) break;
            // This must be noted before shown() is called again, or it would return the same quest
            // and the loop would reward it over and over. A quest of the day is blocked for that
            // day only, a listed one for good.
            if (quest.has("day"))
                player.set("done_today", quest["day"]);
            else
                count(player, "quest." + quest["aid"].toText());
            finish(describeQuest(quest, line, progress));
            gainRank(player, gameData("world/economy")["player"]["xp"]["quest"].toInt(),
                     "You have finished a quest!");
        }
    for (const Value& feat : feats(player, true).items()) {
        // Each step has a name of its own, such as "feat.x.10", so it is rewarded once while later
        // steps stay open. countEach() also raises "feat", the number of steps reached.
        const std::string name = "feat." + feat["name"].toText() + "." + feat["progress_max"].toText();
        if (fact(player, name)) continue;
        countEach(player, "feat", name);
        finish(feat);
    }
    return all;
}

// Feats have steps. Each step that has been reached is listed, and so is the next one.
Value feats(const Value& player, bool done) {
    Value all = Value::list();
    for (const Value& feat : gameData("world/economy")["feats"].items()) {
        const int counted = fact(player, feat["counts"].text());
        const auto& steps = feat["steps"].items();
        // Steps must ascend, because the loop ends at the first one not reached. With steps 1, 10,
        // 50 and a count of 12, done = true lists 1 and 10, and done = false lists only 50, with
        // "12/50".
        for (size_t i = 0; i < steps.size(); ++i) {
            const int needed = steps[i].toInt();
            const bool reached = counted >= needed;
            if (reached == done) {
                std::string text = (needed == 1 ? feat["one"] : feat["text"]).toText();
                // The text has "{}" where the number belongs; a text without it is used unchanged.
                if (const size_t at = text.find("{}"); at != text.npos)
                    text.replace(at, 2, std::to_string(needed));
                const Value picture = feat["sprite_large"];
                all.add(Value()
                            .set("name", feat["name"])
                            .set("text", text)
                            .set("progress", std::min(counted, needed))
                            .set("progress_max", needed)
                            .set("progress_text",
                                 std::to_string(std::min(counted, needed)) + "/" + std::to_string(needed))
                            .set("progress_percentage", std::min(1.0, double(counted) / needed))
                            .set("reward",
                                 Value().set("type", feat["reward_type"]).set("count", feat["rewards"].at(i)))
                            .set("reward_type", feat["reward_type"])
                            .set("reward_count", feat["rewards"].at(i))
                            .set("sprite_large", picture)
                            .set("sprite_small", picture));
            }
            if (!reached) break;
        }
    }
    return all;
}

// ---- news ----------------------------------------------------------------------------------------

void tell(Value& player, Value message) {
    Value news = player["news"];
    player.set("news", news.add(std::move(message)));
}
// Messages about what the game does not add up by itself.
static Value playerNews(const Value& player) {
    const Value all = playerData(player);
    Value news;
    for (const char* name : {"level", "xp", "xp_needed", "xp_previous_level", "tamling_gems"})
        news.set(name, all.at(name));
    return news;
}
// Empties what is waiting, so a second call returns nothing until there is something new. The
// order matters: finishing quests can add messages, ranks and flags, so it comes before any of
// them is read.
std::vector<Value> takeNews(Value& player) {
    const bool quests = player["news_of_quests"].toBool() && fact(player, "tutorial");
    if (quests)
        if (const Value done = finished(player); done.size() > 0) tell(player, message("ACHIEVEMENTS", done));
    std::vector<Value> news = player["news"].items();
    // Built after finished(), so it already shows the quests that follow the completed ones.
    if (quests) news.push_back(message("PLAYER_QUEST_LINE", questLine(player)));
    if (player["news_of_player"].toBool()) news.push_back(message("PLAYER", playerNews(player)));
    if (player["news_of_help"].toBool()) {  // by friends, perhaps days ago: as it is now
        news.push_back(message("PLAYER_TEAM", teamData(player)));
        news.push_back(message("PLAYER_VIRTUE", virtueData(player)));
    }
    for (const Value& rank : player["ranks_reached"].items()) news.push_back(message("RANK", rank));
    for (const char* told : {"news", "news_of_player", "news_of_help", "ranks_reached"}) player.remove(told);
    // Removed last, because count() sets it again while quests are being finished.
    if (quests) player.remove("news_of_quests");  // those of the first lessons wait for their end
    return news;
}

}  // namespace sandbox
