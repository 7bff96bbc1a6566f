/*
 * Lays the server's partial objects over a creature and carries it through a fight. Stats and
 * accuracy are set through setStat and setAccuracy, which also store the difference from the base,
 * so the base must be in place first. Death, exit and capture share leaveFight, which undoes what
 * the fight changed and then tells the listeners of signalBattle.
 */
#include "tamlings/data/Tamling.h"
#include <algorithm>
#include <cmath>

namespace tamlings {

void Tamling::update(const Value& data) {
    if (!data.isObject()) return;

    // The bases come first: the changes are worked out against them.
    for (int i = Stat::Speed; i < Stat::Count; ++i) data.read(STATS[i].baseKey, base[size_t(i)]);
    data.read("base_accuracy", baseAccuracy);
    // Starts at Speed because max health has no change to work out; it is read further down, also
    // under its short name.
    for (int i = Stat::Speed; i < Stat::Count; ++i)
        if (const Value* value = data.find(STATS[i].key)) setStat(i, value->toInt());
    if (const Value* value = data.find("accuracy")) setAccuracy(value->toDouble());

    data.readEvenNull("pid", pid);
    data.readEvenNull("player_tamling_id", "p", playerTamlingID);
    data.readEvenNull("tamling_id", tamlingID);
    data.readEvenNull("game", "g", game);
    data.readEvenNull("evolution_name", evolutionName);
    data.readEvenNull("next_evolution_name", nextEvolutionName);
    data.readEvenNull("evolution", evolution);
    data.readEvenNull("tier", tier);
    data.readEvenNull("order", "o", order);
    data.readEvenNull("captured", isCaptured);

    data.readEvenNull("sprite_avatar", "s", spriteAvatar);
    data.readEvenNull("sprite_back", "bs", spriteBack);
    data.readEvenNull("sprite_house", "hs", spriteHouse);
    data.readEvenNull("next_evolution_avatar", nextEvolutionAvatar);
    data.readEvenNull("offset_x", battleOffsetX);
    data.readEvenNull("offset_y", battleOffsetY);

    data.readEvenNull("level", "l", level);
    data.readEvenNull("starting_level", startingLevel);
    data.readEvenNull("training_points_needed", "t", trainingPointsNeeded);
    data.readEvenNull("valor_to_level", valorToLevel);
    data.readEvenNull("valor_to_evolve", valorToEvolve);

    data.readEvenNull("current_health", "h", currentHealth);
    data.readEvenNull("max_health", "m", stats_[Stat::MaxHealth]);
    data.readEvenNull("base_max_health", base[Stat::MaxHealth]);
    data.readEvenNull("calculated_max_health", calculatedMaxHealth);
    data.readEvenNull("dead", "d", isDead);
    // Health outweighs the flag: an object with "dead" set and 3 health left gives a living
    // creature. Health of 0 alone doesn't make it dead.
    if (currentHealth > 0) isDead = false;

    data.readEvenNull("spell_slots", spellSlots);
    data.readEvenNull("relic_slots", relicSlots);
    // Never more than the relics array holds: 6 from the server becomes 4.
    relicSlots = std::clamp(relicSlots, 0, int32_t(relics.size()));
    if (const Value* bonuses = data.find("stat_bonuses")) statBonuses = *bonuses;

    // A creature that has lost its own name goes by its kind.
    if (!data.read("name", "n", name) && (data.find("name") || data.find("n"))) name = evolutionName;

    if (data.has("e")) element.update(data["e"]);
    if (data.has("element")) element.update(data["element"]);

    if (const Value& experience = data.has("xp") ? data["xp"] : data["x"]; experience.isObject()) {
        // These four are replaced together, not just those that the object holds.
        xp = experience["xp"].toInt();
        xpNeeded = experience["xp_needed"].toInt();
        readyToLevel = experience["ready_to_level"].toBool();
        numAdvancedTrains = experience["advanced_trains"].toInt();
    }

    abilitiesCollection.updateFromArray(data["abilities"].values());
    for (const Value& relic : data["relics"].values()) {
        // The default of -1 sends a relic without a slot to the log instead of into slot 0.
        const int32_t slot = relic["slot"].toInt(-1);
        if (slot < 0 || slot >= int32_t(relics.size()))
            logLine("Creature " + std::to_string(playerTamlingID) + " has no slot " + std::to_string(slot) +
                    " for a relic");
        else if (relics[size_t(slot)])
            relics[size_t(slot)]->update(relic);
        else
            relics[size_t(slot)] = make<TamlingsRelic>(relic);
    }
    // Comes last, so that listeners find all the fields of this update in place.
    signalUpdated.emit();
}

// Subtracts in 64 bits, as the difference of two int32_t can overflow, which is undefined for
// signed numbers.
static int32_t difference(int32_t a, int32_t b) { return int32_t(int64_t(a) - b); }

void Tamling::setStat(int i, int32_t value) {
    // The change is taken from the value after the limit: with a base of 10, setting -3 stores 1
    // and a change of -9.
    stats_[size_t(i)] = i == Stat::MaxHealth ? value : std::max(value, 1);
    if (i != Stat::MaxHealth) changes_[size_t(i)] = difference(stats_[size_t(i)], base[size_t(i)]);
}

// To the nearest tenth, the larger one from exactly half way. Neither printf nor round(10 * x) does this: one
// takes the even tenth, the other rounds 0.95, which is a little less than it looks, twice.
static double toTenths(double x) {
    if (std::abs(x) > 1e12) return x;
    const double tenths = std::floor(x * 10);
    // fma doesn't round the product before subtracting, so its sign tells which side of the half x
    // lies on. 0.25: tenths is 2, fma gives 0, the result is 0.3. 0.95: x * 10 rounds to 9.5, but
    // fma is just below 0, so 0.9.
    return (tenths + (std::fma(x, 10, -(tenths + 0.5)) >= 0)) / 10;
}
void Tamling::setAccuracy(double value) {
    accuracy_ = toTenths(value);
    accuracyChange_ = accuracy_ - baseAccuracy;
}

void Tamling::changeHealth(int32_t by) {
    // The sum is made in 64 bits so that a huge change can't overflow. With 20 of 25, +10 gives 25
    // and -30 gives 0. isDead isn't touched: killMe and healMe set it.
    currentHealth =
        int32_t(std::max<int64_t>(0, std::min<int64_t>(int64_t(currentHealth) + by, maxHealth())));
    signalUpdated.emit();
}
void Tamling::healMe() {
    currentHealth = maxHealth();
    isDead = false;
    signalUpdated.emit();
}

bool Tamling::hasRelic(int32_t relicID) const {
    // Empty slots hold a null Ref, hence the test before the id.
    return std::ranges::any_of(relics, [&](auto& r) { return r && r->relicID == relicID; });
}

void Tamling::updateStatusEffects(const Value& list, bool expired) {
    for (const Value& status : list.items()) {
        const std::string_view type = status["type"].text();
        // An expired status counts as 0 here, whatever number of rounds came with it. Statuses
        // that the list leaves out keep their rounds.
        const int32_t left = status["rounds"].toInt(), now = expired ? 0 : left;
        const Value& attributes = status["ability"]["attributes"];
        if (type == "sleep") rounds.sleep = now;
        if (type == "confuse") rounds.confuse = now;
        if (type == "poison") rounds.poison = now;
        if (type == "hot") rounds.hot = now;
        if (type == "dot") rounds.dot = now;
        if (type == "buff" && attributes.has("confuse_immune"))
            rounds.confuseImmune = left;
        else if (type == "buff" && attributes.has("sleep_immune"))
            rounds.sleepImmune = left;
    }
    signalStatusEffectUpdate.emit();
}

void Tamling::leaveFight(BattleTamlingEvent how) {
    isActive = elementNegated = false;
    rounds = {.disease = rounds.disease};  // it lasts, also off the stage
    // Health is left out, so the damage taken outlasts the fight. setStat also brings the changes
    // back to 0, given a base of at least 1.
    for (int i = Stat::Speed; i < Stat::Count; ++i) setStat(i, base[size_t(i)]);
    setAccuracy(baseAccuracy);
    signalBattle.emit(how);
}
void Tamling::killMe() {
    // Set before leaveFight, so that listeners of signalBattle already see a dead creature without
    // health.
    isDead = true;
    currentHealth = 0;
    leaveFight(BattleTamlingEvent::TAMLING_DIED);
}
void Tamling::exitMe() { leaveFight(BattleTamlingEvent::TAMLING_EXIT); }
void Tamling::captureMe() {
    isCapturedInBattle = true;
    leaveFight(BattleTamlingEvent::TAMLING_CAPTURED);
}
// Only announces the flight; isActive, rounds and stats stay as they are.
void Tamling::flee() { signalBattle.emit(BattleTamlingEvent::TAMLING_FLEE); }

}  // namespace tamlings
