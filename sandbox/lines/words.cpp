// Fighters and blows as the game reads them.
#include <algorithm>
#include <cmath>
#include "sandbox/data/creatures.h"
#include "sandbox/lines/match.h"

namespace sandbox {

using namespace fight;

static int whole(double stat) { return std::max(1, int(std::lround(stat))); }

static void addStats(Value& to, const Fighter& f) {
    for (size_t s = 0; s < Accuracy; ++s) to.set(STATS[s], whole(f.now[s]));
    to.set("accuracy", f.now[Accuracy]).set("current_health", std::max(0, f.health));
}

static Value describeMove(const Fighter::Known& known) {
    Value move = known.move->told;
    return move.set("enchanted", known.enchanted);
}

Value describe(const Fighter& f, int pid, int order) {
    Value c = f.species ? creature(f.told) : f.told;
    c.set("pid", pid).set("player_tamling_id", f.id).set("tamling_id", f.species).set("order", order);
    c.set("element", f.element).set("level", f.level).set("dead", f.down());
    for (size_t s = 0; s < Accuracy; ++s) c.set(std::string("base_") + STATS[s], whole(f.base[s]));
    c.set("base_accuracy", f.base[Accuracy]);
    c.set("max_health", f.maxHealth)
        .set("base_max_health", f.maxHealth)
        .set("calculated_max_health", f.maxHealth);
    addStats(c, f);
    Value moves = Value::list();
    for (const Fighter::Known& known : f.moves) moves.add(describeMove(known).set("slot", known.slot));
    return c.set("abilities", moves);
}

static Value attributesOf(const Changes& changes) {
    Value all = Value::object();
    for (size_t s = 0; s < Accuracy; ++s)
        if (const int by = int(std::lround(changes.stats[s]))) all.set(STATS[s], by);
    if (changes.stats[Accuracy] != 0) all.set(STATS[Accuracy], changes.stats[Accuracy]);
    if (changes.shield) all.set("negate_elemental_advantage", 1);
    for (size_t i = 0; i < IllCount; ++i)
        if (changes.immune[i])
            all.set(std::string(ILLS[i]) + "_immune", 1).set("rounds", numbers().immuneRounds);
    return all;
}

Value describe(const Hit& hit, int side, const std::array<int, 2>& pids, const Fighter::Known& with) {
    const int from = pids[size_t(side)], target = hit.onSelf ? from : pids[size_t(1 - side)];
    const Value move = describeMove(with);
    Value detail = Value().set("from_pid", from).set("target_pid", target);
    detail.set("hit", hit.landed).set("hp", hit.health).set("ability", move);
    if (hit.edge) detail.set("elemental_bonus", true).set("elemental_positive", hit.edge > 0);
    Value status = Value().set("from_pid", from).set("target_pid", target);
    if (hit.ill != Healthy)
        detail.set("status_effect", status.set("type", ILLS[hit.ill]).set("rounds", hit.rounds));
    else if (hit.changes.any()) {
        Value buff = move;
        status.set("type", "buff").set("ability", buff.set("attributes", attributesOf(hit.changes)));
        detail.set("status_effect", status);
    }
    return detail;
}

static Value immunity(Ill ill, int rounds) {
    const Value attributes = Value().set(std::string(ILLS[ill]) + "_immune", 1);
    return Value()
        .set("type", "buff")
        .set("rounds", rounds)
        .set("ability", Value().set("attributes", attributes));
}
Value state(const Fighter& f, int pid) {
    Value statuses = Value::list(), tamling = Value::object();
    for (size_t i = 0; i < Disease; ++i)
        if (f.ills[i].rounds) statuses.add(Value().set("type", ILLS[i]).set("rounds", f.ills[i].rounds));
    for (Ill i : {Sleep, Confuse})
        if (f.immune[i]) statuses.add(immunity(i, f.immune[i]));
    addStats(tamling, f);
    return Value().set("pid", pid).set("tamling", tamling).set("status_effects", statuses);
}
Value statuses(const std::vector<Passing>& passed) {
    Value all = Value::list();
    for (const Passing& p : passed)
        all.add(p.immunity ? immunity(p.ill, 0) : Value().set("type", ILLS[p.ill]).set("rounds", 0));
    return all;
}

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
