#include "sandbox/fight/foes.h"
#include <algorithm>
#include <cmath>
#include <map>
#include "sandbox/data/creatures.h"

namespace sandbox::fight {

const Value& foesData() {
    static const Value data = readJson("sandbox/data/fight/bosses.json");
    return data;
}
const Value& speciesData(int tamling) {
    static const auto all = [] {
        std::map<int, Value> all;
        for (const Value& s : readJson("sandbox/data/fight/species.json").items())
            all[s["tamling_id"].toInt()] = s;
        return all;
    }();
    static const Value none;
    const auto found = all.find(tamling);
    return found == all.end() ? none : found->second;
}

// ---- Tamlings -----------------------------------------------------------------------------------

static void readStats(Fighter& f, const Value& stats, double more, double health) {
    for (size_t s = 0; s < Accuracy; ++s) f.base[s] = stats.at(STATS[s]).toDouble() * more;
    f.base[Accuracy] = 1;
    f.maxHealth = int(std::lround(stats["max_health"].toDouble() * more * health));
}

Fighter fighterOf(int tamling, int level) {
    const Value& species = speciesData(tamling);
    Fighter f;
    f.species = tamling;
    f.level = level;
    f.element = species["element_id"].toInt();
    f.ease = species["capture"].toDouble(1);
    readStats(f, species["stats"], 1 + species["growth"].toDouble() * grownAt(level) / 100, 1);
    std::map<int, const Move*> slots;  // a later move takes its slot
    for (const Value& learns : species["learns"].items())
        if (learns.at(0).toInt() <= level) slots[learns.at(1).toInt()] = moveOf(learns.at(2).text());
    for (const auto& [slot, move] : slots)
        if (move) f.moves.push_back({move, false, 0, slot});
    f.told.set("tamling_id", tamling).set("level", level);
    f.rest();
    return f;
}

static const Move* darkTwin(const Move& move) {
    const std::string file = move.told["attack_swf"].toText();
    return moveOf("dark" + file.substr(7, file.size() - 11));
}

// Enchantments are paid for: when a better move takes the slot of an enchanted one, it is enchanted, too.
static void enchant(Fighter& f, const Value& enchanted) {
    for (const Value& learns : speciesData(f.species)["learns"].items()) {
        const Move* move = moveOf(learns.at(2).text());
        const Move* dark = move ? darkTwin(*move) : nullptr;
        const bool paid = std::ranges::any_of(enchanted.items(), [&](const Value& id) {
            return (move && move->id == id.toInt()) || (dark && dark->id == id.toInt());
        });
        for (Fighter::Known& known : f.moves) known.enchanted |= paid && known.slot == learns.at(1).toInt();
    }
}

Fighter fighterOf(const Value& brief) {
    Fighter f = fighterOf(brief["tamling_id"].toInt(), brief["level"].toInt());
    if (brief["dark"].toBool()) f = darkened(f);
    brief.read("player_tamling_id", f.id);
    enchant(f, brief["enchanted"]);
    const Value bonuses = bonusesOf(brief).set("extra", brief["extra"]);
    for (const auto& [source, hash, gives] : bonuses.members()) {
        for (size_t s = 0; s < Accuracy; ++s) f.base[s] += gives.at(STATS[s]).toDouble();
        f.maxHealth += gives["max_health"].toInt();
        for (size_t i = 0; i < IllCount; ++i)
            f.neverIll[i] |= gives.at(std::string(ILLS[i]) + "_immune").toBool();
    }
    f.rest();
    f.health = int(std::ceil(f.maxHealth * (1 - std::clamp(brief["hurt"].toDouble(), 0.0, 1.0))));
    f.told = brief;
    return f;
}

std::string nameOf(int tamling, int level) {
    return speciesData(tamling)["evolutions"].at(evolutionsAt(level))["evolution_name"].toText();
}
Fighter darkened(Fighter f) {
    for (size_t s = 0; s < Accuracy; ++s) f.base[s] *= 1 + numbers().all["dark"]["stronger"].toDouble();
    for (Fighter::Known& known : f.moves) {
        if (const Move* dark = darkTwin(*known.move)) known.move = dark;
    }
    f.told.set("dark", true).set("name", "Dark " + nameOf(f.species, f.level));
    f.rest();
    return f;
}

// ---- whom one meets -----------------------------------------------------------------------------

static void number(Foe& foe) {
    int id = 900;
    for (Fighter& f : foe.team)
        if (!f.id) f.id = id++;
}

static const Value& searchData() {
    static const Value data = gameData("world/search");
    return data;
}
Foe tutorialFoe(int firstTamling) {
    Foe foe;
    foe.team.push_back(fighterOf(searchData()["tutorial"].at(std::to_string(firstTamling)).toInt(11), 1));
    foe.name = nameOf(foe.team[0].species, foe.team[0].level);
    number(foe);
    return foe;
}
Foe wildFoe(const std::string& zone, const std::string& place, int level, Random& luck) {
    const Value& search = searchData();
    const Value &places = search["who"].at(zone), &levels = search["levels"].at(zone);
    std::vector<const Value*> all;
    for (const auto& [name, hash, who] : places.members())
        if (place.empty() || name == place) all.push_back(&who);
    int tamling = 11;  // somebody is everywhere
    if (!all.empty()) {
        const Value& who = *all[size_t(luck.whole(0, int(all.size()) - 1))];
        int sum = 0;
        for (const auto& [id, hash, often] : who.members()) sum += often.toInt();
        int pick = luck.whole(1, std::max(1, sum));
        for (const auto& [id, hash, often] : who.members())
            if ((pick -= often.toInt()) <= 0) {
                tamling = Value(id).toInt();
                break;
            }
    }
    const Value& near = search["near"];
    level += near.at(luck.whole(0, int(near.size()) - 1)).toInt();
    level = std::clamp(level, levels.at(0).toInt(1), std::max(levels.at(0).toInt(1), levels.at(1).toInt(35)));

    Foe foe;
    Fighter f = fighterOf(tamling, level);
    if (luck.real() < numbers().all["dark"]["chance"].toDouble()) f = darkened(f);
    f.maxHealth = int(std::lround(f.maxHealth * (1 - numbers().wildWeaker)));
    f.rest();
    foe.name = nameOf(f.species, f.level);
    foe.team.push_back(f);
    number(foe);
    return foe;
}

static std::vector<Fighter> teamOf(const Value& rows) {
    std::vector<Fighter> team;
    for (const Value& row : rows.items()) team.push_back(fighterOf(row.at(0).toInt(), row.at(1).toInt()));
    return team;
}
Foe person(const Value& fight, const std::string& name, const std::string& avatar) {
    Foe foe{name, avatar, fight["manner"].toText(), fight["says"].toText(), teamOf(fight["team"])};
    number(foe);
    return foe;
}
Foe trainer(size_t i) {
    const Value& data = foesData()["arena"].at(i);
    return person(data, data["name"].toText(), "/noURL");
}

// A boss is no species: it stands in the file with all its stats.
static Fighter guard(const Value& data, int level, double health) {
    Fighter f;
    f.level = level;
    f.boss = true;
    data.read("element_id", f.element);
    readStats(f, data["stats"], 1 + 5.0 * grownAt(level) / 100, health);
    for (const Value& move : data["moves"].items())
        if (const Move* known = moveOf(move.text()))
            f.moves.push_back({known, false, 0, int(f.moves.size())});
    f.told.set("name", data["name"]).set("evolution_name", data["name"]);
    f.rest();
    return f;
}
static void showAs(Fighter& f, const std::string& picture) {
    for (const char* kind : {"avatar", "back", "house"})
        f.told.set(std::string("sprite_") + kind, "/game/assets/tamlings/" + picture + "_" + kind + ".png");
}
Foe boss(const std::string& element, int lostBefore) {
    // Who has won is tired, too.
    const Value& n = numbers().all;
    const double tired = std::max(n["boss_tired"].toDouble(), 1 - n["boss_tires"].toDouble() * lostBefore);
    Foe foe;
    if (element == "zir") {
        const Value& data = foesData()["final"];
        foe.name = data["name"].toText();
        foe.manner = "last";  // its phases follow one another: each fights to its end
        foe.says = data["says"].toText();
        for (Value phase : data["phases"].items()) {
            phase.set("name", foe.name);
            Fighter f = guard(phase, data["level"].toInt(), phase["health"].toDouble() * tired);
            phase.read("player_tamling_id", f.id);
            showAs(f, phase["sprite"].toText());
            foe.team.push_back(f);
        }
        return foe;
    }
    const Value& data = foesData()["bosses"].at(element);
    foe.name = data["name"].toText();
    foe.manner = data["manner"].toText();
    foe.says = data["says"].toText();
    for (const Value& first : data["first"].items())
        foe.team.push_back(fighterOf(first["tamling_id"].toInt(), first["level"].toInt()));
    foe.team.push_back(guard(data, data["level"].toInt(), data["health"].toDouble() * tired));
    showAs(foe.team.back(), element + "_elementum");
    foe.team.back().told.set("offset_y", 26);  // it floats
    number(foe);
    return foe;
}

int experienceFor(const Fighter& beaten) { return numbers().all["xp"]["foe"].toInt() * (beaten.level + 1); }
int experienceNeeded(int tamling, int level) {
    const Value& n = numbers().all["xp"];
    const double curve = speciesData(tamling)["curve"].toDouble(1);
    const double later = 1 + n["later"].toDouble() * std::max(0, level - 9);
    return int(std::lround(n["needed"].toDouble() * curve * (level + 1) * (level + 6) * later));
}

}  // namespace sandbox::fight
