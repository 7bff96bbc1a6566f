/*
 * Turns rows of game data into fighters and into whole teams of opponents. A fighter starts from
 * its species and level; the builders that alter it afterwards call rest() again, so that health,
 * charges and current stats follow the new values. Opponents are lists of such fighters, and
 * giveIds numbers those without an id, because a switch names its target by id. Bosses take a path
 * of their own, with stats and moves straight from their data. The experience formulas at the end
 * draw on the same tables of species and rules.
 */
#include "sandbox/fight/foes.h"
#include <algorithm>
#include <cmath>
#include <map>
#include "sandbox/data/creatures.h"

namespace sandbox::fight {

const Value& foesData() { return gameData("fight/bosses"); }
// The index is built on the first call and kept. An unknown id gives a shared empty value, so the
// reference stays valid either way.
const Value& speciesData(int tamling) {
    static const auto all = [] {
        std::map<int, Value> all;
        for (const Value& species : gameData("fight/species").items())
            all[species["tamling_id"].toInt()] = species;
        return all;
    }();
    static const Value none;
    const auto found = all.find(tamling);
    return found == all.end() ? none : found->second;
}

// ---- Tamlings -----------------------------------------------------------------------------------

static void readStats(Fighter& fighter, const Value& stats, double more, double health) {
    for (size_t i = 0; i < Accuracy; ++i) fighter.base[i] = stats.at(STATS[i]).toDouble() * more;
    // Accuracy is a factor on the accuracy of a move, so it starts at 1 and does not grow with the
    // level.
    fighter.base[Accuracy] = 1;
    fighter.maxHealth = int(std::lround(stats["max_health"].toDouble() * more * health));
}

// Growth is a percentage for each step of grownAt. With a growth of 5 and a grownAt of 12, stats
// and health are 1 + 5 * 12 / 100 = 1.6 times those of the species.
Fighter fighterOf(int tamling, int level) {
    const Value& species = speciesData(tamling);
    Fighter fighter;
    fighter.species = tamling;
    fighter.level = level;
    fighter.element = species["element_id"].toInt();
    fighter.ease = species["capture"].toDouble(1);
    readStats(fighter, species["stats"], 1 + species["growth"].toDouble() * grownAt(level) / 100, 1);
    std::map<int, const Move*> slots;  // later moves replace earlier ones in the same slot
    // Each row holds a level, a slot and the package of a move. The last row within reach wins its
    // slot, so rows for one slot must stand in rising order of level.
    for (const Value& learns : species["learns"].items())
        if (learns.at(0).toInt() <= level) slots[learns.at(1).toInt()] = moveOf(learns.at(2).text());
    for (const auto& [slot, move] : slots)
        if (move) fighter.moves.push_back({move, false, 0, slot});
    fighter.told.set("tamling_id", tamling).set("level", level);
    // Must come after stats and moves are set, since it fills health and charges from them.
    fighter.rest();
    return fighter;
}

static const Move* darkTwin(const Move& move) { return moveOf("dark" + move.package()); }

// Players have paid for enchantments, so a better move inherits that of the move it replaces.
static void enchant(Fighter& fighter, const Value& enchanted) {
    for (const Value& learns : speciesData(fighter.species)["learns"].items()) {
        const Move* move = moveOf(learns.at(2).text());
        // A creature that was darkened holds the twin under another id, so an enchantment on
        // either of the two counts for the slot.
        const Move* dark = move ? darkTwin(*move) : nullptr;
        const bool paid = std::ranges::any_of(enchanted.items(), [&](const Value& id) {
            return (move && move->id == id.toInt()) || (dark && dark->id == id.toInt());
        });
        // The slot is marked, whatever move is in it now: if move 12 was enchanted and move 30 has
        // since replaced it, move 30 is enchanted.
        for (Fighter::Known& known : fighter.moves)
            known.enchanted |= paid && known.slot == learns.at(1).toInt();
    }
}

// The order matters. Darkening multiplies the stats before bonuses are added, so relics are not
// multiplied, and it keeps the slots by which enchant finds its moves.
Fighter fighterOf(const Value& brief) {
    Fighter fighter = fighterOf(brief["tamling_id"].toInt(), brief["level"].toInt());
    if (brief["dark"].toBool()) fighter = darkened(fighter);
    brief.read("player_tamling_id", fighter.id);
    enchant(fighter, brief["enchanted"]);
    const Value bonuses = bonusesOf(brief).set("extra", brief["extra"]);
    for (const auto& [source, hash, gives] : bonuses.members()) {
        for (size_t stat = 0; stat < Accuracy; ++stat) fighter.base[stat] += gives.at(STATS[stat]).toDouble();
        fighter.maxHealth += gives["max_health"].toInt();
        for (size_t ill = 0; ill < IllCount; ++ill)
            fighter.neverIll[ill] |= gives.at(std::string(ILLS[ill]) + "_immune").toBool();
    }
    // Copies the raised base into the current stats. It also restores full health, so the wounds
    // have to come after it.
    fighter.rest();
    // The wound is kept as a share of full health. Rounding up leaves a creature that is not
    // wholly beaten at least 1: of 50 health with 0.99 lost, 0.5 becomes 1.
    fighter.health = int(std::ceil(fighter.maxHealth * (1 - std::clamp(brief["hurt"].toDouble(), 0.0, 1.0))));
    fighter.told = brief;
    return fighter;
}

std::string nameOf(int tamling, int level) {
    return speciesData(tamling)["evolutions"].at(evolutionsAt(level))["evolution_name"].toText();
}
// Accuracy and full health stay as they are, and a move without a dark twin is kept. The result is
// fully healed.
Fighter darkened(Fighter fighter) {
    for (size_t i = 0; i < Accuracy; ++i) fighter.base[i] *= 1 + numbers().all["dark"]["stronger"].toDouble();
    for (Fighter::Known& known : fighter.moves) {
        if (const Move* dark = darkTwin(*known.move)) known.move = dark;
    }
    fighter.told.set("dark", true).set("name", "Dark " + nameOf(fighter.species, fighter.level));
    fighter.rest();
    return fighter;
}

// ---- opponents ----------------------------------------------------------------------------------

static void giveIds(Foe& foe) {
    int id = 900;
    for (Fighter& fighter : foe.team)
        if (!fighter.id) fighter.id = id++;
}

static const Value& searchData() { return gameData("world/search"); }
Foe tutorialFoe(int firstTamling) {
    Foe foe;
    foe.team.push_back(fighterOf(searchData()["tutorial"].at(std::to_string(firstTamling)).toInt(11), 1));
    foe.name = nameOf(foe.team[0].species, foe.team[0].level);
    giveIds(foe);
    return foe;
}
Foe wildFoe(const std::string& zone, const std::string& place, int level, Random& luck) {
    const Value& search = searchData();
    const Value &places = search["who"].at(zone), &levels = search["levels"].at(zone);
    // A place is drawn first, each with the same chance, and then a species by its weight within
    // that place.
    std::vector<const Value*> all;
    for (const auto& [name, hash, who] : places.members())
        if (place.empty() || name == place) all.push_back(&who);
    int tamling = 11;  // a species that lives everywhere
    if (!all.empty()) {
        const Value& who = *all[size_t(luck.whole(0, int(all.size()) - 1))];
        int sum = 0;
        for (const auto& [id, hash, often] : who.members()) sum += often.toInt();
        // With weights 3 and 1 the pick is from 1 to 4: up to 3 it ends at the first species,
        // while 4 leaves 1 and goes on to the second. If all weights are 0, the pick stays above 0
        // and the default species remains.
        int pick = luck.whole(1, std::max(1, sum));
        for (const auto& [id, hash, often] : who.members()) {
            pick -= often.toInt();
            if (pick > 0) continue;
            tamling = Value(id).toInt();
            break;
        }
    }
    const Value& near = search["near"];
    level += near.at(luck.whole(0, int(near.size()) - 1)).toInt();
    // std::clamp needs a lower bound that is not above the upper one, hence the inner max.
    level = std::clamp(level, levels.at(0).toInt(1), std::max(levels.at(0).toInt(1), levels.at(1).toInt(35)));

    Foe foe;
    Fighter fighter = fighterOf(tamling, level);
    if (luck.real() < numbers().all["dark"]["chance"].toDouble()) fighter = darkened(fighter);
    fighter.maxHealth = int(std::lround(fighter.maxHealth * (1 - numbers().wildWeaker)));
    // Health was filled before the maximum shrank, so it has to be filled again.
    fighter.rest();
    foe.name = nameOf(fighter.species, fighter.level);
    foe.team.push_back(fighter);
    giveIds(foe);
    return foe;
}

static std::vector<Fighter> teamOf(const Value& rows) {
    std::vector<Fighter> team;
    for (const Value& row : rows.items()) team.push_back(fighterOf(row.at(0).toInt(), row.at(1).toInt()));
    return team;
}
Foe person(const Value& fight, const std::string& name, const std::string& avatar) {
    Foe foe{name, avatar, fight["manner"].toText(), teamOf(fight["team"])};
    giveIds(foe);
    return foe;
}
Foe trainer(size_t i) {
    const Value& data = foesData()["arena"].at(i);
    return person(data, data["name"].toText(), "/noURL");
}

// Bosses belong to no species: the file has all their stats.
static Fighter guard(const Value& data, int level, double health) {
    Fighter fighter;
    fighter.level = level;
    fighter.boss = true;
    data.read("element_id", fighter.element);
    readStats(fighter, data["stats"], 1 + 5.0 * grownAt(level) / 100, health);
    // Names without a known move are skipped, and slots are numbered by what was added, so they
    // have no gaps.
    for (const Value& move : data["moves"].items())
        if (const Move* known = moveOf(move.text()))
            fighter.moves.push_back({known, false, 0, int(fighter.moves.size())});
    fighter.told.set("name", data["name"]).set("evolution_name", data["name"]);
    fighter.rest();
    return fighter;
}
static void showAs(Fighter& fighter, const std::string& picture) {
    for (const char* kind : {"avatar", "back", "house"})
        fighter.told.set(std::string("sprite_") + kind,
                         "/game/assets/tamlings/" + picture + "_" + kind + ".png");
}
Foe boss(const std::string& element, int lostBefore) {
    // A boss that has beaten the player is weaker the next time.
    const Value& rules = numbers().all;
    // Only health is reduced by this. If each loss took 0.1 and the floor were 0.7, two losses
    // would give 0.8 and five still 0.7.
    const double tired =
        std::max(rules["boss_tired"].toDouble(), 1 - rules["boss_tires"].toDouble() * lostBefore);
    Foe foe;
    if (element == "zir") {
        const Value& data = foesData()["final"];
        foe.name = data["name"].toText();
        foe.manner = "last";  // the last boss: each of its phases fights to the end
        // A copy, because the name is written into it for guard to read.
        for (Value phase : data["phases"].items()) {
            phase.set("name", foe.name);
            Fighter fighter = guard(phase, data["level"].toInt(), phase["health"].toDouble() * tired);
            phase.read("player_tamling_id", fighter.id);
            showAs(fighter, phase["sprite"].toText());
            foe.team.push_back(fighter);
        }
        return foe;
    }
    const Value& data = foesData()["bosses"].at(element);
    foe.name = data["name"].toText();
    foe.manner = data["manner"].toText();
    for (const Value& first : data["first"].items())
        foe.team.push_back(fighterOf(first["tamling_id"].toInt(), first["level"].toInt()));
    foe.team.push_back(guard(data, data["level"].toInt(), data["health"].toDouble() * tired));
    showAs(foe.team.back(), element + "_elementum");
    // Replaces the back picture that showAs has just set, so it must follow that call.
    foe.team.back()
        .told.set("sprite_back", "/game/assets/tamlings/" + element + "_elementum_fight.png")
        .set("offset_y", 26);  // it floats
    giveIds(foe);
    return foe;
}

int experienceFor(const Fighter& beaten) { return numbers().all["xp"]["foe"].toInt() * (beaten.level + 1); }
int experienceNeeded(int tamling, int level) {
    const Value& rules = numbers().all["xp"];
    const double curve = speciesData(tamling)["curve"].toDouble(1);
    // Levels up to 9 add nothing here; level 11 adds the rate twice.
    const double later = 1 + rules["later"].toDouble() * std::max(0, level - 9);
    return int(std::lround(rules["needed"].toDouble() * curve * (level + 1) * (level + 6) * later));
}

}  // namespace sandbox::fight
