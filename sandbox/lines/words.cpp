// Describes fighters and blows for the game.
#include <algorithm>
#include <cmath>
#include "sandbox/data/creatures.h"
#include "sandbox/lines/match.h"

namespace sandbox {

using namespace fight;

// Never goes below 1: a stat of 0.4 is still shown as 1.
static int whole(double stat) { return std::max(1, int(std::lround(stat))); }

// Relies on Accuracy coming after the other stats, which are sent whole, while accuracy keeps its
// fraction. Health below zero is shown as 0.
static void addStats(Value& to, const Fighter& fighter) {
    for (size_t i = 0; i < Accuracy; ++i) to.set(STATS[i], whole(fighter.now[i]));
    to.set("accuracy", fighter.now[Accuracy]).set("current_health", std::max(0, fighter.health));
}

static Value describeMove(const Fighter::Known& known) {
    Value move = known.move->told;
    return move.set("enchanted", known.enchanted);
}

// A fighter without a species is described by its own data alone. What is set afterwards replaces
// fields of the same name, so the values of the fight count.
Value describe(const Fighter& fighter, int pid, int order) {
    Value data = fighter.species ? creature(fighter.told) : fighter.told;
    data.set("pid", pid)
        .set("player_tamling_id", fighter.id)
        .set("tamling_id", fighter.species)
        .set("order", order);
    data.set("element", fighter.element).set("level", fighter.level).set("dead", fighter.down());
    for (size_t i = 0; i < Accuracy; ++i) data.set(std::string("base_") + STATS[i], whole(fighter.base[i]));
    data.set("base_accuracy", fighter.base[Accuracy]);
    data.set("max_health", fighter.maxHealth)
        .set("base_max_health", fighter.maxHealth)
        .set("calculated_max_health", fighter.maxHealth);
    addStats(data, fighter);
    Value moves = Value::list();
    for (const Fighter::Known& known : fighter.moves) moves.add(cardOf(fighter, known));
    return data.set("abilities", moves);
}

// Changes that round to 0 are left out: 0.4 is not sent, and -1.6 is sent as -2. Accuracy is not
// rounded, so any change of it is sent.
static Value attributesOf(const Changes& changes) {
    Value all = Value::object();
    for (size_t stat = 0; stat < Accuracy; ++stat)
        if (const int by = int(std::lround(changes.stats[stat]))) all.set(STATS[stat], by);
    if (changes.stats[Accuracy] != 0) all.set(STATS[Accuracy], changes.stats[Accuracy]);
    if (changes.shield) all.set("negate_elemental_advantage", 1);
    for (size_t ill = 0; ill < IllCount; ++ill)
        if (changes.immune[ill])
            all.set(std::string(ILLS[ill]) + "_immune", 1).set("rounds", numbers().immuneRounds);
    return all;
}

Value describe(const Hit& hit, int side, const std::array<int, 2>& pids, const Fighter::Known& with) {
    // side is the one who strikes. With pids 7 and 9 and side 1, the blow comes from 9 and goes to
    // 7, or to 9 itself if onSelf.
    const int from = pids[size_t(side)], target = hit.onSelf ? from : pids[size_t(1 - side)];
    const Value move = describeMove(with);
    Value detail = Value().set("from_pid", from).set("target_pid", target);
    detail.set("hit", hit.landed).set("hp", hit.health).set("ability", move);
    if (hit.charges) detail.set("message", "Uses +" + std::to_string(hit.charges));
    // The sign of edge tells whether the element helped or hindered; at 0 neither field is sent.
    if (hit.edge) detail.set("elemental_bonus", true).set("elemental_positive", hit.edge > 0);
    Value status = Value().set("from_pid", from).set("target_pid", target);
    // A hit carries one status at most, and an illness goes before changed stats.
    if (hit.ill != Healthy)
        detail.set("status_effect", status.set("type", ILLS[hit.ill]).set("rounds", hit.rounds));
    else if (hit.changes.any()) {
        // The buff is the same move with the attributes added, which the ability in detail does
        // not have.
        Value buff = move;
        status.set("type", "buff").set("ability", buff.set("attributes", attributesOf(hit.changes)));
        detail.set("status_effect", status);
    }
    return detail;
}

// An immunity is told as a buff. state gives the rounds left, and statuses gives 0 for one that
// has ended.
static Value immunity(Ill ill, int rounds) {
    const Value attributes = Value().set(std::string(ILLS[ill]) + "_immune", 1);
    return Value()
        .set("type", "buff")
        .set("rounds", rounds)
        .set("ability", Value().set("attributes", attributes));
}
// Lists only what is still running: illnesses that come before Disease, and immunity to sleep and
// confusion.
Value state(const Fighter& fighter, int pid) {
    Value statuses = Value::list(), tamling = Value::object();
    for (size_t i = 0; i < Disease; ++i)
        if (fighter.ills[i].rounds)
            statuses.add(Value().set("type", ILLS[i]).set("rounds", fighter.ills[i].rounds));
    for (Ill i : {Sleep, Confuse})
        if (fighter.immune[i]) statuses.add(immunity(i, fighter.immune[i]));
    addStats(tamling, fighter);
    return Value().set("pid", pid).set("tamling", tamling).set("status_effects", statuses);
}
Value statuses(const std::vector<Passing>& passed) {
    Value all = Value::list();
    for (const Passing& one : passed)
        all.add(one.immunity ? immunity(one.ill, 0) : Value().set("type", ILLS[one.ill]).set("rounds", 0));
    return all;
}

// Grows with the number of hits: an act with two takes 1.5 + 2 + 0.6 = 4.1 seconds. Kinds not
// named here take no time.
double duration(const Event& event) {
    switch (event.kind) {
        case Event::Enters:
            return 1.1;
        case Event::Leaves:
            return 1;
        case Event::Falls:
            return 2;
        case Event::Acts:
            return 1.5 + 2 + 0.3 * double(event.hits.size());  // cast, impact, texts
        case Event::Hurts:
            return 0.3;
        case Event::NotCaught:
            return 5.5;
        default:
            return 0;
    }
}

}  // namespace sandbox
