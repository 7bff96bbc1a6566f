#include "sandbox/data/creatures.h"
#include <algorithm>
#include <fstream>
#include <iterator>
#include "platform/base/log.h"
#include "platform/data/json.h"

namespace sandbox {

Value readJson(const std::string& path) {
    std::ifstream file(path, std::ios::binary);
    const std::string text{std::istreambuf_iterator<char>(file), {}};
    const platform::Parsed parsed = platform::parseJson(text);
    if (!parsed) platform::logLine(path + ": " + parsed.error);
    return parsed.value;
}

namespace {

constexpr const char* stats[] = {"max_health",      "speed",           "magical_attack",
                                 "physical_attack", "magical_defense", "physical_defense"};
// How fast they grow, by base element: water, fire, nature, wind, earth, lightning.
constexpr int growth[6][6] = {{10, 10, 12, 8, 12, 8}, {9, 11, 13, 10, 8, 9}, {12, 8, 10, 10, 11, 11},
                              {8, 14, 12, 9, 9, 8},   {13, 6, 8, 13, 9, 13}, {8, 13, 13, 9, 9, 8}};

struct Parts {  // the base elements of an element; both the same for a pure one
    int first, second;
};
Parts partsOf(int element) {
    constexpr int second[] = {6, 4, 5};
    return element < 9 ? Parts{element, element} : Parts{1 + (element - 9) / 3, second[(element - 9) % 3]};
}

const Value& kind(const Value& brief) {
    static const Value kinds = readJson("sandbox/data/fight/species.json");
    static const Value none;
    for (const Value& k : kinds.items())
        if (k["tamling_id"] == brief["tamling_id"]) return k;
    return none;
}
const Value& stage(const Value& brief, int ahead = 0) {
    const int last = int(kind(brief)["evolutions"].size()) - 1,
              now = std::min(brief["level"].toInt() / 10, last);
    return kind(brief)["evolutions"].at(size_t(now + ahead));
}

// Two moves of its first element, one of its second, and one that everybody knows.
Value abilities(int element, int level) {
    static const Value moves = readJson("sandbox/data/moves.json");
    std::vector<Value> own, known;
    for (const Value& move : moves.items()) {
        const int e = move["element_id"].toInt();
        if (e == partsOf(element).first || e == partsOf(element).second) own.push_back(move);
        if (e == 7) known.push_back(move);
    }
    Value list = Value::list();
    const auto learn = [&](Value move) {
        list.add(move.set("slot", int(list.size())).set("level", 1 + level / 10));
    };
    learn(known[size_t(level / 10) % known.size()]);
    learn(own.front());
    if (level >= 5) learn(own[own.size() / 2]);
    if (level >= 10) learn(own.back());
    return list;
}

}  // namespace

Value creature(Value c) {
    if (kind(c).isNull()) {
        platform::logLine("Nobody knows a Tamling of kind " + c["tamling_id"].toText());
        return {};
    }
    const int level = c["level"].toInt(), element = kind(c)["element_id"].toInt();
    const Value &now = stage(c), &next = stage(c, 1);
    for (const auto& [name, hash, value] : now.members()) c.set(name, value);
    if (!c.has("name")) c.set("name", now["evolution_name"]);
    if (next.isObject())
        c.set("next_evolution_name", next["evolution_name"])
            .set("next_evolution_avatar", next["sprite_avatar"]);
    c.set("element", element);

    Value bonus = Value::object();  // of its relics
    for (const Value& relic : c["relics"].items())
        for (const auto& [name, hash, value] : relic["attributes"].members())
            bonus.set(name, bonus.at(name).toInt() + value.toInt());
    c.set("stat_bonuses", Value().set("relics", bonus));
    for (int i = 0; i < 6; ++i) {
        const auto [first, second] = partsOf(element);
        const int grows = growth[first - 1][i] + growth[second - 1][i];
        const int base = i == 0 ? 20 + level * grows / 5 : 4 + level * grows / 20;
        c.set(std::string("base_") + stats[i], base).set(stats[i], base + bonus.at(stats[i]).toInt());
    }
    const int health = c["max_health"].toInt();
    c.set("calculated_max_health", health);
    c.set("current_health", int(health * (1 - c["hurt"].toDouble())));

    const bool ready = c["ready"].toBool();
    c.set("xp", Value()
                    .set("xp", ready ? 20 * level : 7 * level)
                    .set("xp_needed", 20 * level)
                    .set("ready_to_level", ready)
                    .set("advanced_trains", 0));
    c.set("training_points_needed", ready ? 0 : 1 + level / 5).set("valor_to_level", 2 + level / 5);
    if (next.isObject()) c.set("valor_to_evolve", 10 + level);
    c.set("abilities", abilities(element, level));
    c.remove("hurt");
    c.remove("ready");
    return c;
}

Value preview(const Value& brief) {
    return Value()
        .set("avatar", stage(brief)["sprite_avatar"])
        .set("evolution_name", stage(brief)["evolution_name"])
        .set("level", brief["level"]);
}

}  // namespace sandbox
