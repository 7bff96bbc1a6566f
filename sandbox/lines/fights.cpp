#include "sandbox/lines/fights.h"
#include <algorithm>
#include <cmath>
#include "sandbox/commands.h"
#include "sandbox/data/creatures.h"

namespace sandbox {

using namespace fight;

// ---- who fights ---------------------------------------------------------------------------------

static Value playerOf(int) { return memory()["PLAYER"]; }
static void keepPlayer(int, const Value& player) { memory().set("PLAYER", player); }

static Match::Seat seatOf(int pid) {
    const Value player = playerOf(pid);
    Match::Seat seat;
    seat.pid = pid;
    for (const char* name : {"name", "level", "valor", "gender", "color", "hair_sprite", "body_sprite"})
        seat.player.set(name, player.at(name));
    seat.player.set("avatar", player.has("avatar") ? player["avatar"] : Value("/noURL"));
    std::vector<Value> team;
    for (const Value& t : player["tamlings"].items())
        if (t["order"].toInt(-1) >= 0) team.push_back(t);
    std::stable_sort(team.begin(), team.end(),
                     [](auto& a, auto& b) { return a["order"].toInt() < b["order"].toInt(); });
    for (const Value& t : team) seat.side.team.push_back(fighterOf(t));
    for (const Value& item : player["inventory"].items())
        if (item["fight_usable"].toFlag()) seat.side.things.push_back(readThing(item));
    return seat;
}
static Match::Seat seatOf(const Foe& foe) {
    Match::Seat seat;
    seat.player.set("name", foe.name).set("avatar", foe.avatar);
    seat.manner = foe.manner;
    seat.side.team = foe.team;
    return seat;
}

static Value meet(int pid, const Occasion& occasion, const Foe& foe, const char* background) {
    Match::Seat me = seatOf(pid);
    if (me.side.beaten()) return {};
    const std::string id = Match::open(occasion, std::move(me), seatOf(foe));
    return Value()
        .set("host", address("fight"))
        .set("game_id", id)
        .set("pid", pid)
        .set("background_image", std::string("/game/assets/backgrounds/") + background + ".jpg")
        .set("battle_mp3", "/game/assets/music/battle/intro.mp3");
}

Value wildFight(int pid, const std::string& zone, const std::string& place) {
    const Match::Seat me = seatOf(pid);
    if (me.side.team.empty()) return {};
    const Foe foe = wildFoe(zone, place, me.side.team[0].level, dice());
    Occasion occasion;
    Value unknown = Value::list();
    const Value owned = playerOf(pid)["tamlings"];
    const auto known = [&](const Value& t) { return t["tamling_id"].toInt() == foe.team[0].species; };
    if (std::none_of(owned.items().begin(), owned.items().end(), known)) unknown.add(foe.team[0].species);
    occasion.config.set("not_obtained", unknown);
    return meet(pid, occasion, foe, "Forest_1");
}

// ---- what is kept -------------------------------------------------------------------------------

Value settle(int pid, const Occasion&, const Fight& fight, int side) {
    Value player = playerOf(pid), tamlings = Value::list(), xp = Value::object(), rewards = Value::list();
    const Side &mine = fight.side(side), &theirs = fight.side(1 - side);
    const bool won = fight.winner() == side;
    double experience = 0, gold = 0;
    for (const Fighter& foe : theirs.team) {
        if (!foe.down() && won && !fight.caught()) continue;
        experience += experienceFor(foe);
        gold += 2 * (foe.level + 2);
    }
    if (!won) experience *= 0.3;
    for (Value t : player["tamlings"].items()) {
        for (const Fighter& f : mine.team)
            if (f.id == t["player_tamling_id"].toInt()) {
                t.set("hurt", 1 - double(std::max(0, f.health)) / f.maxHealth);
                const int gained = int(std::lround(experience * (f.fought ? 1 : 0.5)));
                xp.set(std::to_string(f.id), Value().set("xp", creature(t)["xp"]["xp"].toInt() + gained));
            }
        tamlings.add(t);
    }
    player.set("tamlings", tamlings);
    Value changed = Value::object();
    if (won && gold > 0) {
        const int purse = player["minor_currency"].toInt() + int(gold);
        rewards.add(Value()
                        .set("type", "gold")
                        .set("count", int(gold))
                        .set("name", "Gold")
                        .set("small_image", "/game/assets/rewards/Gold.png"));
        changed.set("minor_currency", purse);
        player.set("minor_currency", purse);
    }
    keepPlayer(pid, player);
    return Value::list(
        {result({{"code", ""}, {"rewards", rewards}, {"xp", xp}}), message("PLAYER", changed)});
}

void keepCaught(int pid, const Fighter& caught) {
    Value player = playerOf(pid), all = player["tamlings"];
    int id = 0;
    for (const Value& t : all.items()) id = std::max(id, t["player_tamling_id"].toInt());
    all.add(Value()
                .set("player_tamling_id", id + 1)
                .set("tamling_id", caught.species)
                .set("level", caught.level)
                .set("order", -1));
    keepPlayer(pid, player.set("tamlings", all));
}
void nameCaught(int pid, const std::string& name) {
    Value player = playerOf(pid), all = Value::list();
    const Value before = player["tamlings"];
    for (Value t : before.items()) {
        if (!name.empty() && all.size() + 1 == before.size()) t.set("name", name);
        all.add(t);
    }
    keepPlayer(pid, player.set("tamlings", all));
}

// To begin one without a world: /sandbox/fight?zone=2
static Value begin(const Call& call) {
    const Value& form = call.form;
    const Value found =
        wildFight(memory()["PLAYER"]["pid"].toInt(), form["zone"].toText("2"), form["place"].toText());
    return Value::list(
        {found.isNull() ? refusal("Your Tamlings are too tired to fight.") : message("RESULT", found)});
}
static const Commands commands{{"/sandbox/fight", begin}};

static const LineServer server("fight", [](int fd) -> Ref<Guest> { return make<FightGuest>("fight", fd); });

}  // namespace sandbox
