/*
 * Turns the short descriptions kept for Tamlings into the full records that the game is sent, with
 * stats, relics, experience, prices and moves from JSON tables and the fight rules. gameData reads
 * a table once through readJson and keeps it, so the other functions look values up freely.
 * creature does the main work: it builds one fighter from the whole description and one from a
 * bare copy, adds the picture stage, bonuses, prices and cards, and removes the raw members last.
 * preview is the short form, built from the stage alone.
 */
#include "sandbox/data/creatures.h"
#include <algorithm>
#include <cmath>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <map>
#include "platform/base/log.h"
#include "platform/data/json.h"
#include "sandbox/fight/foes.h"

namespace sandbox {

// A failure is logged and not thrown: a file that cannot be opened reads as empty text and goes
// through the parser like any other.
Value readJson(const std::string& path) {
    std::ifstream file(path, std::ios::binary);
    const std::string text{std::istreambuf_iterator<char>(file), {}};
    const platform::Parsed parsed = platform::parseJson(text);
    if (!parsed) platform::logLine(path + ": " + parsed.error);
    return parsed.value;
}

// The entry stays even when reading failed, so a bad file is not tried again. References stay good
// while more files are added, because a std::map does not move its elements.
const Value& gameData(const std::string& name) {
    static std::map<std::string, Value> files;
    const auto [file, fresh] = files.try_emplace(name);
    if (!fresh) return file->second;
    const std::string made = "build/drawn/" + name + ".json";  // made by the script that lays out the zones
    file->second = readJson(std::filesystem::exists(made) ? made : "sandbox/data/" + name + ".json");
    return file->second;
}

using fight::Fighter;

// Dark Tamlings have pictures of their own: "narlet_dark_back.png".
static Value stage(const Value& brief, int ahead = 0) {
    const int evolution = fight::evolutionsAt(brief["level"].toInt()) + ahead;
    Value shape = fight::speciesData(brief["tamling_id"].toInt())["evolutions"].at(evolution);
    if (!brief["dark"].toBool() || !shape.isObject()) return shape;
    for (const char* kind : {"back", "house", "avatar"}) {
        const std::string name = std::string("sprite_") + kind;
        // The last underscore is where "_dark" goes in. Each of these names needs one, since
        // insert throws for a position past the end.
        std::string path = shape.at(name).toText();
        shape.set(name, path.insert(path.rfind('_'), "_dark"));
    }
    return shape;
}

// The prices of the next level: in points, in platinum, and in platinum with an evolution.
static void addPrices(Value& to, int level, bool ready) {
    const Value& prices = gameData("world/economy")["training"];
    // The fixed part plus the rate times the levels, cut down to a whole number, but not less than
    // the minimum. With 2, 0.5 and 5 levels, 4.5 becomes 4, and a minimum of 5 makes it 5.
    const auto price = [&](const Value& rule, const char* each, int levels) {
        return std::max(rule["at_least"].toInt(),
                        int(rule["plus"].toInt() + rule.at(each).toDouble() * levels));
    };
    to.set("training_points_needed",
           ready ? 0 : price(prices["training_points_needed"], "each_level", level));
    to.set("valor_to_level", price(prices["valor_to_level"], "each_level", level));
    // The first entry above the level counts, so the list has to rise. Beyond the last one,
    // "valor_to_evolve" is left out.
    for (int at : fight::numbers().evolves) {
        if (at <= level) continue;
        to.set("valor_to_evolve", price(prices["valor_to_evolve"], "each_missing_level", at - level));
        return;
    }
}

Value relicsOf(const Value& tamling) {
    Value all = Value::list();
    // A worn ID that the relic table does not have is left out.
    for (const auto& [slot, hash, id] : tamling["relics"].members())
        for (const Value& relic : gameData("world/economy")["relics"].items())
            if (relic["relic_id"] == id) all.add(Value(relic).set("slot", Value(slot).toInt()));
    return all;
}
Value bonusesOf(const Value& tamling) {
    Value relics = Value::object(), trainer = Value::object();
    for (const Value& relic : relicsOf(tamling).items())
        for (const auto& [name, hash, value] : relic["attributes"].members())
            relics.set(name, relics.at(name).toInt() + std::atoi(value.toText().c_str()));  // 5, or "5%"
    // The trainer's share is taken from species, level and "dark" alone, so relics and "extra" do
    // not raise it. A stat that the loop does not find by name counts as health.
    if (const Value& friendly = tamling["trainer"]; friendly.isObject()) {
        Value plain = Value::object();
        for (const char* own : {"tamling_id", "level", "dark"}) plain.set(own, tamling.at(own));
        const Fighter fighter = fight::fighterOf(plain);
        const std::string stat = friendly["stat"].toText();
        double bonus = fighter.maxHealth;
        for (size_t i = 0; i < fight::Accuracy; ++i)
            if (stat == fight::STATS[i]) bonus = fighter.base[i];
        bonus *= gameData("world/economy")["trainers"]["bonus"].toDouble();
        trainer.set(stat, std::max(1, int(std::lround(bonus))));
    }
    return Value().set("relics", relics).set("trainer", trainer);
}

int experienceOf(const Value& tamling) {
    const int level = tamling["level"].toInt();
    if (level >= gameData("config")["tamling_level_cap"].toInt()) return 0;
    return std::min(tamling["xp"].toInt(), fight::experienceNeeded(tamling["tamling_id"].toInt(), level));
}

Value creature(Value whole) {
    const int tamling = whole["tamling_id"].toInt(), level = whole["level"].toInt();
    if (fight::speciesData(tamling).isNull()) {
        platform::logLine("Nobody knows a Tamling of kind " + whole["tamling_id"].toText());
        return {};
    }
    const Fighter fighter = fight::fighterOf(whole);
    const Value bare = Value()
                           .set("tamling_id", tamling)
                           .set("level", level)
                           .set("extra", whole["extra"])
                           .set("dark", whole["dark"]);
    // Has no relics and no trainer, which makes its stats the "base_" values below.
    const Fighter plain = fight::fighterOf(bare);
    const Value now = stage(whole), next = stage(whole, 1);
    for (const auto& [name, hash, value] : now.members()) whole.set(name, value);
    if (!whole.has("name")) whole.set("name", whole["evolution_name"]);
    if (next.isObject())
        whole.set("next_evolution_name", next["evolution_name"])
            .set("next_evolution_avatar", next["sprite_avatar"]);
    whole.set("element", fighter.element).set("tier", fight::speciesData(tamling)["tier"]);
    whole.set("relic_slots", fight::relicSlotsAt(level));

    // Both calls need the worn relics by place, so the full list replaces them only afterwards.
    whole.set("stat_bonuses", bonusesOf(whole)).set("relics", relicsOf(whole));
    for (size_t i = 0; i < fight::Accuracy; ++i)
        whole.set(std::string("base_") + fight::STATS[i], int(std::lround(plain.base[i])))
            .set(fight::STATS[i], int(std::lround(fighter.base[i])));
    whole.set("base_max_health", plain.maxHealth).set("max_health", fighter.maxHealth);
    whole.set("calculated_max_health", fighter.maxHealth)
        .set("current_health", fighter.health)
        .set("dead", fighter.down());

    const int needed = fight::experienceNeeded(tamling, level);
    // Must come before "xp" is replaced by an object just below.
    const int xp = experienceOf(whole);
    whole.set("xp", Value()
                        .set("xp", xp)
                        .set("xp_needed", needed)
                        .set("ready_to_level", xp >= needed)
                        .set("advanced_trains", whole["advanced_trains"].toInt()));
    addPrices(whole, level, xp >= needed);

    const Value& enchant = gameData("world/economy")["training"]["enchant"];
    const int gold = enchant["gold"]["base"].toInt() + enchant["gold"]["each_level"].toInt() * level;
    Value moves = Value::list();
    for (const Fighter::Known& known : fighter.moves) {
        Value move = fight::cardOf(fighter, known);
        const Value offer = Value()
                                .set("enchantable", !known.enchanted)
                                .set("name", move["name"])
                                .set("minor_currency", gold)
                                .set("credits", enchant["valor"]);
        moves.add(move.set("enchant", offer));
    }
    whole.set("abilities", moves);
    // Comes last, because the steps above work from these members.
    for (const char* own : {"hurt", "dark", "extra", "trainer"}) whole.remove(own);
    return whole;
}

// Needs no fighter, so no stats are worked out for a friend's card.
Value preview(const Value& brief) {
    const Value now = stage(brief);
    return Value()
        .set("avatar", now["sprite_avatar"])
        .set("evolution_name", now["evolution_name"])
        .set("level", brief["level"]);
}

}  // namespace sandbox
