/*
 * Changes the stored state of a player, a single Value, and builds the messages that the game gets
 * from it. Writers such as change, addOnce and addTamling copy the nested list, edit the copy and
 * set it back whole. Timers are start moments in seconds under "times": stamp writes them, since
 * and secondsLeft read them, and refresh uses them to bring virtue up to date. newPlayer builds a
 * player from templates through the same functions, and initialInfo joins the message builders
 * into one list.
 */
#include "sandbox/data/player.h"
#include <algorithm>
#include "platform/base/clock.h"
#include "sandbox/data/progress.h"

namespace sandbox {

namespace {

// "key" is the member of the player, "name" is what a refusal shows, and "words" are what callers
// may say. A key is accepted only because it stands among its own words.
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
    for (const Purse& one : purses)
        if (std::count(one.words.begin(), one.words.end(), currency)) return one;
    throw Refusal{"Nobody here takes " + std::string(currency) + "."};
}

}  // namespace

const Value& entry(const Value& player, std::string_view list, std::string_view id) {
    const Value& found = player.at(list).at(id);
    if (found.isNull()) throw Refusal{"You do not have that any more."};
    return found;
}
// The edit works on a copy, so the player stays as it was if the edit throws. An edit that sets
// the item to null removes it. The list is copied before the edit runs, so whatever the edit does
// to the same list through the player is overwritten at the end.
void change(Value& player, std::string_view list, std::string_view id,
            const platform::Fn<void(Value&)>& edit) {
    Value item = entry(player, list, id), all = player.at(list);
    edit(item);
    if (item.isNull())
        all.remove(id);
    else
        all.set(id, item);
    player.set(list, all);
}
void change(Value& player, std::string_view list, int id, const platform::Fn<void(Value&)>& edit) {
    change(player, list, std::to_string(id), edit);
}

static const Value& virtueRules() { return gameData("world/economy")["virtue"]; }
static int virtueLimit(const Value& player) {
    return int(traitEffect(player, "virtue_limit", virtueRules()["limit"].toInt()));
}

bool has(const Value& player, std::string_view list, const Value& what) {
    const auto& all = player.at(list).items();
    return std::find(all.begin(), all.end(), what) != all.end();
}
bool addOnce(Value& player, std::string_view list, const Value& what) {
    if (has(player, list, what)) return false;
    Value all = player.at(list);
    player.set(list, all.add(what));
    return true;
}

// The first talent in the order of the table wins, if the player has two with the same effect.
double traitEffect(const Value& player, std::string_view what, double otherwise) {
    for (const Value& pair : gameData("world/economy")["traits"].items())
        for (const Value& talent : pair["talents"].items())
            if (!talent["does"].at(what).isNull() && has(player, "talents", talent["identifier"]))
                return talent["does"].at(what).toDouble();
    return otherwise;
}

int balance(const Value& player, std::string_view currency) { return player.at(purse(currency).key).toInt(); }
void pay(Value& player, std::string_view currency, int price) {
    const Purse& own = purse(currency);
    const int held = player.at(own.key).toInt();
    // A negative price would add to the purse below.
    if (price < 0) throw Refusal{"That is no price."};
    if (held < price) throw Refusal{"You do not have enough " + std::string(own.name) + "."};
    // refresh does not move the virtue clock on while the purse is full, so its stamp may be hours
    // old. Growth has to count from this payment; with the old stamp, the next refresh could give
    // back much of the price at once.
    if (own.key == std::string_view("virtue") && held >= virtueLimit(player)) stamp(player, "virtue");
    player.set(own.key, held - price);
}
void earn(Value& player, std::string_view currency, int amount) {
    const Purse& own = purse(currency);
    // The sum is made in 64 bits and held at the largest int: 2147483600 plus 100 gives
    // 2147483647. A negative amount counts as 0. The limit of virtue is not applied here, so a
    // purse can hold more than that, and the tests for a full one use ">=".
    player.set(own.key,
               int(std::min(int64_t(player.at(own.key).toInt()) + std::max(amount, 0), int64_t(INT32_MAX))));
}

void learn(Value& player, const Value& talent) {
    // If there is room for virtue again, it starts to grow now.
    if (player["virtue"].toInt() >= virtueLimit(player)) stamp(player, "virtue");
    addOnce(player, "talents", talent);
}

void healTamlings(Value& player) {
    for (const auto& tamling : Value(player["tamlings"]).members())
        change(player, "tamlings", tamling.name, [](Value& t) { t.remove("hurt"); });
}
int addTamling(Value& player, Value tamling) {
    Value all = player["tamlings"];
    if (all.isNull()) all = Value::object();
    // IDs run from the player's own thousand, and the next is one above the highest in use: player
    // 1001 starts with 1001001.
    int last = player["pid"].toInt() * 1000, team = 0;
    for (const auto& [id, hash, other] : all.members()) {
        last = std::max(last, Value(id).toInt());
        team += other["order"].toInt() >= 0;
    }
    // A given order is kept. Otherwise the number of team members is the next free place, 0 to 3,
    // and -1 means outside a full team. This counts on places without gaps.
    if (!tamling.has("order")) tamling.set("order", team < 4 ? team : -1);
    all.set(std::to_string(last + 1), tamling);
    player.set("tamlings", all);
    const std::string kind = tamling["tamling_id"].toText();
    countEach(player, "species", "own." + kind);
    countEach(player, "shapes", "shape." + kind + "." + creature(tamling)["evolution"].toText());
    return last + 1;
}

Value newPlayer(std::string_view how, int pid) {
    const Value& templates = gameData("players");
    // The 64-bit sum keeps a large pid from overflowing an int. Player 77 gets "91000000077".
    Value player = Value().set("pid", pid).set("fbid", "9" + std::to_string(1'000'000'000 + int64_t(pid)));
    stamp(player, "virtue");
    for (const std::string_view from : {std::string_view("new"), how})
        for (const auto& [name, hash, value] : templates.at(from).members()) player.set(name, value);
    // The templates give a plain list. It is set aside and each entry goes through addTamling,
    // which gives it an ID and a place and counts its species and shape.
    const Value tamlings = player["tamlings"];
    player.set("tamlings", Value::object());
    for (const Value& tamling : tamlings.items()) {
        addTamling(player, tamling);
        // Whoever owns an evolved Tamling has owned its earlier evolutions, too.
        for (int shape = creature(tamling)["evolution"].toInt() - 1; shape > 0; --shape)
            countEach(player, "shapes",
                      "shape." + tamling["tamling_id"].toText() + "." + std::to_string(shape));
    }

    // The rewards for the deeds that a player starts with count as given.
    Value later = player;
    // takeNews works on a copy, and only the facts and quests are taken from it; whatever else it
    // changes there is dropped with the copy.
    takeNews(later);
    player.set("facts", later["facts"]).set("quests", later["quests"]);
    player.remove("news_of_quests");
    return player;
}

// ---- time ----------------------------------------------------------------------------------------

static int64_t now() { return platform::wallTime() / 1000; }

int64_t since(const Value& player, std::string_view what) {
    return now() - player["times"].at(what).toLong();
}
// A wait of exactly 86400 seconds becomes 72000, which is 20 hours. Stamped 18 hours ago, it has
// 7200 seconds left.
int secondsLeft(const Value& player, std::string_view what, int every) {
    // Once a day means every evening, also when one comes earlier than the day before.
    if (every == 86'400) every -= 4 * 3600;
    return int(std::clamp<int64_t>(every - since(player, what), 0, every));
}
void stamp(Value& player, std::string_view what) {
    Value times = player["times"];
    player.set("times", times.set(what, now()));
}

void refresh(Value& player) {
    Value times = player["times"];
    for (const auto& [what, hash, when] : player["times"].members())  // the clock was wrong for a while
        if (when.toLong() > now()) times.set(what, now());
    // Written before the early returns, so that corrected stamps are kept, and because since reads
    // them from the player.
    player.set("times", times);
    const int virtue = player["virtue"].toInt(), limit = virtueLimit(player),
              time = virtueRules()["time"].toInt();
    if (virtue >= limit) return;  // virtue starts to grow again when some has been spent
    // Only whole steps count. With 300 seconds a step, 700 seconds give 2 steps.
    const int64_t grown = since(player, "virtue") / time;
    if (grown <= 0) return;
    player.set("virtue", int(std::min<int64_t>(limit, virtue + grown * virtueRules()["regen"].toInt())));
    // Moves the stamp on by the steps used and not to the present, so the rest counts toward the
    // next step: after those 700 seconds, 100 are kept.
    player.set("times", times.set("virtue", times["virtue"].toLong() + grown * time));
}

// ---- messages ------------------------------------------------------------------------------------

Value message(std::string_view type, Value data, bool success) {
    return Value::list({type, success, std::move(data)});
}

Value virtueData(const Value& player) {
    const Value& rules = virtueRules();
    // While the purse is full its clock does not run, so the time since the stamp says nothing.
    const bool full = player["virtue"].toInt() >= virtueLimit(player);
    return Value()
        .set("virtue", player["virtue"])
        .set("regen", rules["regen"])
        .set("limit", virtueLimit(player))
        .set("time", rules["time"])
        .set("seconds_until_next_virtue", full ? 0 : secondsLeft(player, "virtue", rules["time"].toInt()));
}

// An entry with both names that lists use for its ID.
static Value told(const Value& player, const std::string& id, const Value& brief) {
    // The key is text, but messages carry the ID as a number. An unknown species stays null, which
    // lets tamlingsOf leave it out.
    const Value number = Value(id).toInt();
    Value tamling = creature(brief);
    return tamling.isNull()
               ? tamling
               : tamling.set("player_tamling_id", number).set("p", number).set("pid", player["pid"]);
}
Value tamlingData(const Value& player, std::string_view id) {
    return told(player, std::string(id), entry(player, "tamlings", id));
}
static Value tamlingsOf(const Value& player, bool everybody) {
    Value all = Value::list();
    for (const auto& [id, hash, brief] : player["tamlings"].members())
        if (everybody || brief["order"].toInt() >= 0)
            if (const Value tamling = told(player, id, brief); !tamling.isNull()) all.add(tamling);
    return all;
}
Value teamData(const Value& player) {
    std::vector<Value> team = tamlingsOf(player, false).items();
    // creature leaves "order" in place, so the full records can be sorted by it.
    std::ranges::sort(team, {}, [](const Value& tamling) { return tamling["order"].toInt(); });
    return Value::list(std::move(team));
}

// Members that have the same name in messages.
static constexpr const char* sameInMessages[] = {"pid",          "fbid",
                                                 "name",         "first_name",
                                                 "last_name",    "gender",
                                                 "color",        "hair_sprite",
                                                 "body_sprite",  "hair_id",
                                                 "body_id",      "face_id",
                                                 "avatar_set",   "level",
                                                 "xp",           "minor_currency",
                                                 "alt_currency", "training_currency",
                                                 "credits",      "capture_charges",
                                                 "unlocks",      "talents",
                                                 "stats",        "weekly",
                                                 "daily",        "purchase_count",
                                                 "gifted",       "run_mini_tutorial",
                                                 "adt"};

// The portrait for a person's hair and skin. Players who have not chosen yet look like a villager.
static std::string portraitOf(const Value& person) {
    const std::string gender = person["gender"].toText("male"), hair = person["hair_sprite"].toText();
    const size_t name = hair.rfind('/') + 1;
    if (name == hair.size())
        return "/game/assets/avatars/faces/" + gender +
               (gender == "female" ? "/buns_7F5027.png" : "/bob_F0CEAF.png");
    // The leading "0" lets an empty color read as 0, where std::stol would throw. The difference
    // is the sum over the three channels: E0AC83 is 94 from F0CEAF and 23 from E2A971, which is
    // the nearest of the six.
    const auto difference = [color = std::stol("0" + person["color"].toText(), nullptr, 16)](long other) {
        long sum = 0;
        for (int shift : {0, 8, 16}) sum += std::abs((color >> shift & 255) - (other >> shift & 255));
        return sum;
    };
    static constexpr long skins[] = {0xfce7d2, 0xf7d1c6, 0xf0ceaf, 0xe2a971, 0xc67b47, 0x7f5027};
    char skin[8];
    // Upper case, as in the file names above. Six digits and the closing zero fit in the eight
    // chars; a skin below 0x100000 would lose its leading zero.
    std::snprintf(skin, sizeof skin, "%lX", *std::ranges::min_element(skins, {}, difference));
    return "/game/assets/avatars/faces/" + gender + "/" + hair.substr(name, hair.rfind('.') - name) + "_" +
           skin + ".png";
}
Value playerData(const Value& player) {
    const Value& economy = gameData("world/economy");
    Value data;
    // A member that the player lacks is left out and not sent as null.
    for (const char* name : sameInMessages)
        if (player.find(Value::Key(std::string_view(name)))) data.set(name, player.at(name));
    int platinum = player["valor"].toInt();  // without the rewards for ranks that the game has not heard of
    for (const Value& rank : player["ranks_reached"].items()) platinum -= rank["valor"].toInt();
    data.set("valor",
             Value()
                 .set("amount", platinum)
                 .set("cap", int(traitEffect(player, "valor_cap", economy["arenas"]["valor"]["cap"].toInt())))
                 .set("caps", player.has("valor_earned") ? player["valor_earned"] : Value::object()));
    data.set("tamling_gems", Value().set("amount", player["tamling_gems"]));
    data.set("virtue", virtueData(player)).set("gem_cap", economy["player"]["gem_cap"]);
    const int level = player["level"].toInt(), each = economy["player"]["xp_of_rank"]["each"].toInt();
    // Rank n runs from each * n * (n - 1) to each * n * (n + 1): with 10 for "each", rank 3 goes
    // from 60 to 120 and rank 1 starts at 0.
    data.set("xp_needed", each * level * (level + 1)).set("xp_previous_level", each * level * (level - 1));
    data.set("seconds_until_heal",
             secondsLeft(player, "heal", economy["virtue"]["heal"]["free_every"].toInt()));
    data.set("seconds_until_well", secondsLeft(player, "wish", economy["wish"]["every"].toInt()));
    data.set("seconds_until_trait_reset",
             secondsLeft(player, "traits", economy["trait_reset"]["every"].toInt()));
    return data.set("tamlings", tamlingsOf(player, true))
        .set("avatar", portraitOf(player))
        .set("total_tamlings", int(player["tamlings"].size()));
}

Value talentsData(const Value& player) {
    const int level = player["level"].toInt();
    Value all = Value::list();
    // Each pair is a copy, so the marks made here do not reach the table that gameData keeps for
    // all players.
    for (Value pair : gameData("world/economy")["traits"].items()) {
        Value both = Value::list();
        bool chosen = false;
        for (Value talent : pair["talents"].items()) {
            const bool assigned = has(player, "talents", talent["identifier"]);
            chosen |= assigned;
            talent.remove("does");
            both.add(talent.set("assigned", assigned));
        }
        const bool open = level >= pair["rank"].toInt();
        // A pair gives one point while its rank is reached and none of its talents is taken.
        all.add(pair.set("talents", both).set("unlocked", open).set("points", open && !chosen ? 1 : 0));
    }
    return all;
}

Value appearance(const Value& player) {
    Value person;
    for (const char* name : {"pid", "fbid", "name", "first_name", "last_name", "level", "gender", "color",
                             "hair_sprite", "body_sprite"})
        person.set(name, player.at(name));
    return person.set("avatar", portraitOf(player));
}
Value friendData(Value person) {
    if (!person.has("avatar")) person.set("avatar", portraitOf(person));
    Value teams = Value::object();  // by edition
    for (const auto& [edition, hash, list] : person["tamlings"].members()) {
        Value team = Value::list();
        for (const Value& tamling : list.items()) team.add(preview(tamling));
        teams.set(edition, team);
    }
    if (!teams.has("rk")) teams.set("rk", teams["brindle"]);  // the team travels along
    for (const char* own : {"duel", "about", "house"}) person.remove(own);
    return person.set("tamlings", teams);
}
Value friendsData(const Value& player) {
    Value all = Value::list();
    for (Value person : gameData("world/neighbours")["friends"].items()) {
        person.remove("weekly_pvp_wins");  // the arena sends them, because they grow during the week
        // Stamps are kept for each friend under "help." and the pid, and the wait is the shortened
        // day of secondsLeft.
        all.add(friendData(person).set("can_visit",
                                       secondsLeft(player, "help." + person["pid"].toText(), 86'400) == 0));
    }
    // People who are not neighbours yet: one has been invited, another could be.
    for (const Value& person : gameData("world/neighbours")["strangers"].items()) all.add(friendData(person));
    return all;
}

Value placesData(const Value& player) {
    Value all = Value::object();
    for (const Value& id : gameData("world/economy")["agency"].at(player["game"].toText("brindle")).items())
        if (fact(player, "open." + id.toText()))
            all.set(id.toText(), gameData("world/places").at(id.toText())["name"]);
    return all;
}

// Some news concerns only one edition.
static Value unread(const Value& player) {
    Value all = Value::list();
    // An item without an edition takes this one as its default, so it passes the test for every
    // player.
    const std::string edition = player["game"].toText("brindle");
    for (const Value& item : gameData("world/news")["NEWS"].items())
        if (item["edition"].toText(edition) == edition && !has(player, "news_read", item["timestamp"]))
            all.add(item);
    return all;
}

Value initialInfo(Value& player) {
    const Value &economy = gameData("world/economy"), &news = gameData("world/news");
    return Value::list(
        {message("GAME_CONFIG", gameData("config")), message("PLAYER", playerData(player)),
         message("PLAYER_TALENTS", talentsData(player)), message("FRIENDS", friendsData(player)),
         message("PRICES", economy["PRICES"]), message("NEWS", unread(player)),
         message("NEWS_BUTTON", news["NEWS_BUTTON"]),
         message(
             "SPIN_REWARDS",
             Value(economy["spin"])
                 .set("free_spin", secondsLeft(player, "spin", economy["spin"]["free_every"].toInt()) == 0)),
         message("PLAYER_QUEST_LINE", questLine(player)), message("TELEPORT", placesData(player)),
         message("PLAYER_TEAM", teamData(player))});
}
// The player is made for this call and dropped with it, so nothing is stored.
Value initialInfo() {
    Value player = newPlayer("advanced", 77);
    return initialInfo(player);
}

}  // namespace sandbox
