/*
 * Turns stored players, foes and neighbours into seats, opens matches between them, and answers
 * the commands that lead into a fight. Wild, tutorial, person and boss fights all pass through
 * meet(), which refuses a beaten team and adds host, pictures and music to the game id. Arena
 * fights and duels return bare match names, which the match servers hand to the players. A seat is
 * built from the player as given at that moment, so whatever should count in the fight must be
 * changed before the seat is made.
 */
#include "sandbox/lines/fights.h"
#include <algorithm>
#include "sandbox/commands.h"
#include "sandbox/lines/rewards.h"

namespace sandbox {

using namespace fight;

// ---- the player's side --------------------------------------------------------------------------

static const Value& itemData(const std::string& id) {
    static const Value none;
    for (const Value& item : gameData("world/economy")["items"].items())
        if (item["item_id"].toText() == id) return item;
    return none;
}

// Builds the seat from what is stored: the looks from playerData(), the team from the Tamlings
// with a place in it, and the things from the items that work in fights.
static Match::Seat seatOf(const Value& player) {
    Match::Seat seat;
    seat.pid = player["pid"].toInt();
    const Value told = playerData(player);
    for (const char* name :
         {"name", "first_name", "level", "valor", "gender", "color", "hair_sprite", "body_sprite"})
        seat.player.set(name, told.at(name));
    seat.player.set("avatar", told.has("avatar") ? told["avatar"] : Value("/noURL"));

    std::vector<Value> team;
    // A missing or negative order means that the Tamling is not in the team. Orders 2, -1 and 0
    // give a team of two, with 0 in front after the sort.
    for (const auto& [id, hash, tamling] : player["tamlings"].members())
        if (tamling["order"].toInt(-1) >= 0)
            team.push_back(Value(tamling).set("player_tamling_id", Value(id).toInt()));
    std::stable_sort(team.begin(), team.end(),
                     [](auto& a, auto& b) { return a["order"].toInt() < b["order"].toInt(); });
    for (const Value& tamling : team) seat.side.team.push_back(fighterOf(tamling));

    // Used-up items can remain in the list with a count of 0, and are skipped like those that are
    // no use in a fight.
    for (const auto& [id, hash, count] : player["items"].members())
        if (Value item = itemData(id); item["fight_usable"].toFlag() && count.toInt() > 0)
            seat.side.things.push_back(readThing(item.set("item_count", count).set("type", "item")));
    seat.side.pages = 1;
    seat.side.hand = traitEffect(player, "capture", 1);
    return seat;
}
// The highest level in the team, or 0 for an empty one.
static int levelOf(const std::vector<Fighter>& team) {
    int level = 0;
    for (const Fighter& fighter : team) level = std::max(level, fighter.level);
    return level;
}
// A name short enough for the space above a portrait: "Dame Petra" for "Dame Petra Pebble".
static std::string shortName(const std::string& name) {
    // Cuts at the last space among the first 12 characters. In "Dame Petra Pebble" that is
    // position 10, which leaves "Dame Petra". If there is no space among them, rfind() returns
    // npos and the whole name stays, however long.
    return name.size() <= 12 ? name : name.substr(0, name.rfind(' ', 11));
}
static Match::Seat seatOf(const Foe& foe) {
    Match::Seat seat;
    seat.player.set("name", foe.name).set("first_name", shortName(foe.name)).set("avatar", foe.avatar);
    seat.player.set("level", levelOf(foe.team));
    seat.manner = foe.manner;
    seat.side.team = foe.team;
    return seat;
}

// ---- places and pictures -------------------------------------------------------------------------

static const Value& scenes() { return gameData("fight/scenes"); }
static std::string asset(const std::string& path, const char* kind) { return "/game/assets/" + path + kind; }

static Value meet(const Value& player, const Occasion& occasion, const Foe& foe,
                  const std::string& background, const std::string& music) {
    Match::Seat me = seatOf(player);
    // Comes before Match::open(), so that a refused player leaves no match behind.
    if (me.side.beaten()) throw Refusal{"Heal up first!"};
    return Value()
        .set("host", address("fight"))
        .set("game_id", Match::open(occasion, std::move(me), seatOf(foe))[0])
        .set("pid", player["pid"])
        .set("background_image", asset("backgrounds/" + background, ".jpg"))
        .set("battle_mp3", asset(music, ".mp3"));
}
static Value meetWild(const Value& player, Occasion occasion, const Foe& foe, const std::string& zone) {
    const int species = foe.team[0].species;
    const auto& owned = player["tamlings"].members();
    // Looks through all Tamlings of the player, not just the team, and tells the game if this
    // species is not among them.
    if (std::none_of(owned.begin(), owned.end(),
                     [&](auto& t) { return t.value["tamling_id"].toInt() == species; }))
        occasion.config.set("not_obtained", Value::list({species}));
    const std::string background = scenes()["zones"].at(zone).toText("battle_1");
    return meet(player, occasion, foe, background, scenes()["wild"].toText());
}

// Finds the Tamling with the lowest order from 0 to 98. If there is none the result is null, and
// callers fall back on a default such as level 1.
static Value firstInTeam(const Value& player) {
    Value found;
    int first = 99;
    for (const auto& [id, hash, tamling] : player["tamlings"].members())
        if (const int order = tamling["order"].toInt(-1); order >= 0 && order < first) {
            first = order;
            found = tamling;
        }
    return found;
}
Value wildFight(const Value& player, const std::string& zone, const std::string& place) {
    // The leading Tamling alone sets the level that wildFoe() is given, however strong the rest of
    // the team is.
    const int level = firstInTeam(player)["level"].toInt(1);
    return meetWild(player, {Kind::Wild}, wildFoe(zone, place, level, dice()), zone);
}
Value tutorialFight(const Value& player, const std::string& zone) {
    return meetWild(player, {Kind::Tutorial}, tutorialFoe(firstInTeam(player)["tamling_id"].toInt()), zone);
}

Value personFight(const Value& player, int npc) {
    for (const Value& who : gameData("world/people").items()) {
        // People without a fight are passed over, so asking for one of them ends in the same
        // refusal as an unknown number.
        if (who["id"].toInt() != npc || !who.has("fight")) continue;
        Occasion occasion{Kind::Person};
        occasion.npc = npc;
        const Foe foe = person(who["fight"], who["name"].toText(), "/noURL");
        const std::string background = scenes()["zones"].at(who["zone"].toText()).toText("battle_1");
        return meet(player, occasion, foe, background, scenes()["wild"].toText())
            .set("defeated_mp3", asset(scenes()["after"].toText(), ".mp3"));
    }
    throw Refusal{"Nobody here wants to fight."};
}

Value bossFight(const Value& player, const std::string& element) {
    const Value& scene = scenes()["bosses"].at(element);
    // The scene also serves as the list of known bosses: an element without one is refused before
    // anything else is looked up.
    if (scene.isNull()) throw Refusal{"Nobody answers."};
    Occasion occasion{element == "zir" ? Kind::Zad : Kind::Boss};
    occasion.boss = element;
    // The player's record under a key such as "lost.earth" is handed to boss(), so the foe can
    // depend on it.
    const Foe foe = boss(element, fact(player, "lost." + element));
    Value found = meet(player, occasion, foe, scene.at(0).toText(), scene.at(1).toText());
    return found.set("transition_mp3", asset(scenes()["before"].toText(), ".mp3"))
        .set("defeated_mp3", asset(scenes()["after"].toText(), ".mp3"));
}

// ---- matched players -----------------------------------------------------------------------------

static Occasion arenaOf(const std::string& arena, const std::string& game) {
    Occasion occasion{Kind::Arena};
    occasion.arena = arena;
    occasion.game = game;
    occasion.config.set("arena", arena).set("return", Value().set("arena", arena));
    return occasion;
}
// A trainer of about the same strength.
static Foe trainerFor(int level) {
    // Sorts all trainers by how far their highest level lies from the wanted one and takes one of
    // the nearest three. For level 20, trainers of 5, 18, 21 and 30 are 15, 2, 1 and 10 away, so
    // the choice falls among 21, 18 and 30. The data must hold at least three trainers.
    std::vector<Foe> all;
    for (size_t i = 0; i < foesData()["arena"].size(); ++i) all.push_back(trainer(i));
    const auto distance = [&](const Foe& foe) { return std::abs(levelOf(foe.team) - level); };
    std::stable_sort(all.begin(), all.end(), [&](auto& a, auto& b) { return distance(a) < distance(b); });
    return all[size_t(dice().whole(0, 2))];
}
std::string arenaFight(const Value& player, const std::string& arena, const std::string& game) {
    Match::Seat me = seatOf(player);
    // Must be read before the seat is moved into the match, which takes the team with it.
    const int level = levelOf(me.side.team);
    return Match::open(arenaOf(arena, game), std::move(me), seatOf(trainerFor(level)))[0];
}
Match::Names arenaFight(const Value& first, const Value& second, const std::string& arena,
                        const std::string& game) {
    return Match::open(arenaOf(arena, game), seatOf(first), seatOf(second));
}

// Duels start with rested teams. Only the seat is changed here; the stored Tamlings keep their
// wounds.
static void refresh(Match::Seat& seat) {
    for (Fighter& fighter : seat.side.team) fighter.rest();
}
Match::Names duel(const Value& first, const Value& second) {
    Match::Seat ours = seatOf(first), theirs = seatOf(second);
    refresh(ours);
    refresh(theirs);
    return Match::open({Kind::Duel}, std::move(ours), std::move(theirs));
}
std::string duelWithNeighbour(const Value& player, const Value& person) {
    Match::Seat me = seatOf(player), other;
    refresh(me);
    other.pid = person["pid"].toInt();
    other.manner = "clever";
    other.player = friendData(person);
    // The list of Tamlings is the value of the first member of "tamlings", so a neighbour needs at
    // least one member there.
    for (const Value& tamling : person["tamlings"].members()[0].value.items())
        other.side.team.push_back(fighterOf(tamling));
    return Match::open({Kind::Duel}, std::move(me), std::move(other))[0];
}

// Builds a whole seat to find out, so that the answer follows the same rules for team and health
// as the fight itself.
bool canFight(const Value& player) { return !seatOf(player).side.beaten(); }

int buyCapture(Value& player) {
    // The mark doubles as the receipt: while it is above 0, asking again costs nothing and returns
    // 0.
    if (player["captures_bought"].toInt() > 0) return 0;  // the player has paid, but the answer was lost
    const int price = gameData("world/economy")["PRICES"]["capture"].toInt();
    pay(player, "platinum", price);
    player.set("captures_bought", 1);
    return price;
}

// ---- commands -----------------------------------------------------------------------------------

static Value found(Value fight) { return Value::list({message("RESULT", std::move(fight))}); }

static const Commands fightCommands{
    {"/map/spawn_boss/", [](const Call& c) { return found(bossFight(c.player(), c.word(0))); }},
    {"/map/spawn_miniboss/", [](const Call& c) { return found(personFight(c.player(), c.number(0))); }},
    {"/map/spawn_zir", [](const Call& c) { return found(bossFight(c.player(), "zir")); }},
    {"/tutorial/fight", [](const Call& c) { return found(tutorialFight(c.player(), "2")); }}};

// Starts a fight without walking there: ?zone=2&place=BushBerries, ?boss=earth, ?npc=32, ?tutorial=1,
// ?arena=normal. &level=40 sets the level of the player's Tamlings.
static Value atOnce(const Call& call) {
    const Value& form = call.form;
    // Levels and healing go into a copy, which is what the seat is built from. The stored player
    // is not changed by them.
    Value player = call.player();
    const bool beaten = !canFight(player);  // heal the team, since there is no healer here
    Value tamlings = player["tamlings"];
    // Walks over the player's own list while changing the second copy, so the loop never alters
    // what it reads. The level applies to every Tamling, in the team or not; wounds are removed
    // only if the whole team was beaten.
    for (const auto& [id, hash, tamling] : player["tamlings"].members()) {
        Value rested = tamling;
        if (form.has("level")) rested.set("level", form["level"].toInt());
        if (beaten) rested.remove("hurt");
        tamlings.set(id, rested);
    }
    player.set("tamlings", tamlings);
    const std::string zone = form["zone"].toText("2");
    // The first match wins: boss, then npc, then tutorial, then arena. With none of them it is a
    // wild fight.
    if (form.has("boss")) return found(bossFight(player, form["boss"].toText()));
    if (form.has("npc")) return found(personFight(player, form["npc"].toInt()));
    if (form["tutorial"].toBool()) return found(tutorialFight(player, zone));
    if (!form.has("arena")) return found(wildFight(player, zone, form["place"].toText()));
    // arenaFight() returns only the game id, so the rest of what meet() would add is put together
    // here.
    return found(Value()
                     .set("host", address("fight"))
                     .set("game_id", arenaFight(player, form["arena"].toText(), "brindle"))
                     .set("pid", player["pid"])
                     .set("background_image", asset("backgrounds/battle_1", ".jpg"))
                     .set("battle_mp3", asset("music/battle_arena", ".mp3")));
}
static const Commands forTests{{"/sandbox/fight", atOnce}};

static const LineServer fightServer("fight",
                                    [](int fd) -> Ref<Guest> { return make<FightGuest>("fight", fd); });

}  // namespace sandbox
