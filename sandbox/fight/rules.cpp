/*
 * Holds the arithmetic of a fight and the tables behind it. Numbers and moves are read from files
 * on first use and then stay put, because fighters keep pointers to their moves. use() carries out
 * one move in a fixed order: miss, blow, healing, illness, changed stats; each step that has an
 * effect becomes a Hit. endTurn() then lets illnesses act and counts them and the immunities down.
 * Current stats are worked out anew from the base with the strongest raise and the strongest
 * lowering, so repeated changes do not pile up.
 */
#include "sandbox/fight/rules.h"
#include <algorithm>
#include <cmath>
#include <unordered_map>
#include "sandbox/data/creatures.h"

namespace sandbox::fight {

const Numbers& numbers() {
    static const Numbers known = [] {
        Numbers known{};
        known.all = readJson("sandbox/data/fight/numbers.json");
        const Value &config = known.all["config"], &status = known.all["status"];
        config.read("seconds_per_turn", known.secondsPerTurn);
        config.read("default_sleep_rounds", known.sleepRounds);
        config.read("default_confusion_rounds", known.confuseRounds);
        config.read("default_poison_rounds", known.poisonRounds);
        config.read("elemental_attack_bonus", known.elementBonus);
        config.read("elemental_attack_penalty", known.elementPenalty);
        config.read("capture_chance_100", known.catchWhole);
        config.read("capture_chance_5", known.catchWeak);
        config.read("capture_level_bonus", known.catchLevel);
        config.read("tamling_reduction", known.wildWeaker);
        status.read("immune_rounds", known.immuneRounds);
        status.read("poison", known.poison);
        status.read("burn", known.burn);
        // The first number is the share of full health lost each turn, the second the factor on
        // all healing while the disease lasts.
        known.diseaseHurts = status["disease"].at(0).toDouble();
        known.diseaseHeals = status["disease"].at(1).toDouble();
        status.read("stumble", known.stumble);
        status.read("stumble_dmg", known.stumbleDamage);
        status.read("wakes", known.wakes);
        status["raise"].read("step", known.raiseStep);
        status["lower"].read("step", known.lowerStep);
        known.all.read("luck", known.luck);
        known.all.read("opening", known.opening);
        known.all.read("enchanted", known.enchanted);
        known.all.read("flee", known.flee);
        known.all.read("flee_again", known.fleeAgain);
        known.all.read("catch_helpless", known.catchHelpless);
        for (const Value& level : known.all["evolves"].items()) known.evolves.push_back(level.toInt());
        for (const Value& level : known.all["relic_slots"].items()) known.relicSlots.push_back(level.toInt());
        return known;
    }();
    return known;
}

// ---- moves --------------------------------------------------------------------------------------

bool Changes::any() const { return shield || stats != decltype(stats){} || immune != decltype(immune){}; }
Changes readChanges(const Value& attributes) {
    Changes changes;
    for (int i = 0; i < StatCount; ++i) changes.stats[size_t(i)] = attributes.at(STATS[i]).toDouble();
    // The mere presence of this attribute counts, whatever its value. Immunities below need a
    // value that is not null.
    changes.shield = attributes.has("negate_elemental_advantage");
    for (int i = 0; i < IllCount; ++i)
        changes.immune[size_t(i)] = !attributes.at(std::string(ILLS[i]) + "_immune").isNull();
    return changes;
}

static Move readMove(const Value& data) {
    Move move;
    move.told = data;
    data.read("ability_id", move.id);
    data.read("element_id", move.element);
    data.read("max_charges", move.charges);
    data.read("base_dmg", move.damage);
    data.read("accuracy", move.accuracy);
    data.read("chance", move.chance);
    data.read("heal", move.heal);
    data.read("heal_each_round", move.mend);
    data.read("drain", move.drain);
    move.onSelf = data["target"].text() == "self";
    // A name that is not in the list gives IllCount, the place just after the last illness.
    move.brings = Ill(std::find(ILLS, ILLS + IllCount, data["status_effect"].text()) - ILLS);
    move.changes = readChanges(data["attributes"]);
    return move;
}
// Filled once and never changed, so pointers to its elements stay valid for as long as the program
// runs.
static const std::vector<Move>& moves() {
    static const std::vector<Move> all = [] {
        std::vector<Move> all;
        for (const Value& data : readJson("build/moves.json").items()) all.push_back(readMove(data));
        return all;
    }();
    return all;
}
// Cuts both ends off by their length, without comparing them, so the file name must have this
// form: "impact_claw.swf" has 15 characters, less 7 and 4 leaves "claw".
std::string Move::package() const {
    constexpr std::string_view before = "impact_", after = ".swf";
    const std::string file = told["attack_swf"].toText();
    return file.substr(before.size(), file.size() - before.size() - after.size());
}
const Move* moveOf(int id) {
    static const auto known = [] {
        std::unordered_map<int, const Move*> known;
        for (const Move& move : moves()) known[move.id] = &move;
        return known;
    }();
    const auto found = known.find(id);
    return found == known.end() ? nullptr : found->second;
}
const Move* moveOf(std::string_view package) {
    static const auto known = [] {
        std::unordered_map<std::string, const Move*> known;
        for (const Move& move : moves()) known[move.package()] = &move;
        return known;
    }();
    const auto found = known.find(std::string(package));
    return found == known.end() ? nullptr : found->second;
}

// ---- growing ------------------------------------------------------------------------------------

static int countUpTo(const std::vector<int>& levels, int level) {
    // Counts every level that has been reached, so the order of the list does not matter.
    return int(std::count_if(levels.begin(), levels.end(), [level](int at) { return at <= level; }));
}
int evolutionsAt(int level) { return countUpTo(numbers().evolves, level); }
int relicSlotsAt(int level) { return countUpTo(numbers().relicSlots, level); }
// If evolutions came at 10 and 20, level 20 would count as 24, and sizeAt would give 1 + 24 / 20 =
// 2.2.
int grownAt(int level) { return level + 2 * evolutionsAt(level); }
double sizeAt(int level) { return 1 + grownAt(level) / 20.0; }

// ---- a fighter ----------------------------------------------------------------------------------

Fighter::Known* Fighter::known(int move) {
    // The pointer leads into the fighter's own list of moves and is lost if that list grows or the
    // fighter is copied over.
    const auto found =
        std::find_if(moves.begin(), moves.end(), [move](auto& k) { return k.move->id == move; });
    return found == moves.end() ? nullptr : &*found;
}
void Fighter::rest() {
    health = maxHealth;
    // Clears the disease too. This must happen before leave(), which keeps it.
    ills = {};
    fought = false;
    for (Known& move : moves) move.left = move.move->charges;
    leave();
}
// What a fighter loses when it leaves its place: illnesses, immunities, changed stats and the
// memory of its last move. Health, charges and the disease stay with it.
void Fighter::leave() {
    const Illness disease = ills[Disease];
    ills = {};
    ills[Disease] = disease;
    immune = {};
    raised = lowered = {};
    shielded = missed = false;
    last = nullptr;
    now = base;
}
void Fighter::cure(Ill ill) {
    // Sleep and confusion leave an immunity behind, so a fighter cannot be held by them without a
    // pause. The others may return at once.
    ills[ill] = {};
    // One round more than it lasts, because the turn in which it begins counts.
    if (ill == Sleep || ill == Confuse) immune[ill] = numbers().immuneRounds + 1;
}

// Changes keep pace with growth for up to two evolutions. With a step of 2 and both reached, 10
// becomes 14 and -10 becomes -14. A zero is returned as it is, or else a stat the move leaves
// alone would be changed.
double grownChange(const Fighter& who, Stat stat, double by) {
    if (stat == Accuracy || by == 0) return by;
    const int stage = std::min(2, evolutionsAt(who.level));
    return by + (by > 0 ? numbers().raiseStep : -numbers().lowerStep) * stage;
}

Value cardOf(const Fighter& who, const Fighter::Known& known) {
    Value card = known.move->told, changes = card["attributes"];
    // Shows the change as it is for the level of the one who holds the move.
    for (size_t stat = 0; stat < Accuracy; ++stat)
        if (const double by = known.move->changes.stats[stat]; by != 0)
            changes.set(STATS[stat], int(std::lround(grownChange(who, Stat(stat), by))));
    if (changes.isObject()) card.set("attributes", changes);
    if (known.enchanted) {
        // A factor of 1.2 is told as 20%.
        const int more = int(std::lround(100 * (numbers().enchanted - 1)));
        const std::string about = card["desc_long"].toText(card["desc_short"].toText());
        card.set("desc_long", about + " Enchanted: " + std::to_string(more) + "% stronger.");
    }
    return card.set("slot", known.slot).set("enchanted", known.enchanted);
}

Hit change(Fighter& who, const Changes& changes) {
    Hit hit;
    hit.onSelf = true;
    // Kept to report by how much the current stats really move, which can be less than the change
    // asked for.
    const auto before = who.now;
    for (size_t stat = 0; stat < StatCount; ++stat) {
        const double by = changes.stats[stat];
        if (by == 0) continue;
        // Raises and lowerings are remembered apart. After +10, +15 and -5 the stat stands at base
        // + 15 - 5.
        who.raised[stat] = std::max(who.raised[stat], by);
        who.lowered[stat] = std::min(who.lowered[stat], by);
        // The lower limit keeps defense and speed above zero, as both are divided by elsewhere.
        who.now[stat] =
            std::max(stat == Accuracy ? 0.5 : 1, who.base[stat] + who.raised[stat] + who.lowered[stat]);
        hit.changes.stats[stat] = who.now[stat] - before[stat];
    }
    hit.changes.shield = changes.shield && !who.shielded;
    who.shielded |= changes.shield;
    for (size_t ill = 0; ill < IllCount; ++ill) {
        if (!changes.immune[ill]) continue;
        // One more than the rule says, because endTurn() takes one off in this same turn. An
        // illness already there is not cured.
        who.immune[ill] = numbers().immuneRounds + 1;
        hit.changes.immune[ill] = true;
    }
    return hit;
}

Hit heal(Fighter& who, double by) {
    if (who.ill(Disease)) by *= numbers().diseaseHeals;
    Hit hit;
    hit.onSelf = true;
    // Never above full health: at 95 of 100, healing by 12 gives and reports 5.
    hit.health = std::min(who.maxHealth - who.health, int(std::lround(by)));
    who.health += hit.health;
    return hit;
}

// ---- blows --------------------------------------------------------------------------------------

std::vector<int> partsOf(int element) {
    // From 9 on, a number stands for two elements, one of 1 to 3 and one of 4 to 6: 9 is 1 and 6,
    // 10 is 1 and 4, 12 is 2 and 6.
    constexpr int second[] = {6, 4, 5};
    if (element < 9) return {element};
    return {1 + (element - 9) / 3, second[(element - 9) % 3]};
}
int edge(int element, const Fighter& target) {
    // Two separate rings: 1, 2, 3 and 4, 5, 6. As a double element has one part from each ring, at
    // most one part matters to an attack. Elements outside the rings have no edge.
    constexpr int beats[] = {0, 2, 3, 1, 5, 6, 4};  // water beats fire, and so on
    if (element < 1 || element > 6) return 0;
    const std::vector<int> parts = partsOf(target.element);
    const bool strong = std::find(parts.begin(), parts.end(), beats[element]) != parts.end();
    // The shield takes away the attacker's bonus only; an attack that is weak against the target
    // stays weak.
    if (strong && target.shielded) return 0;
    for (int part : parts) {
        if (beats[element] == part) return 1;
        if (part >= 1 && part <= 6 && beats[part] == element) return -1;
    }
    return 0;
}
double blow(const Fighter& me, const Fighter& foe, const Move& move, bool enchanted) {
    // Element 7 is measured by the physical stats, all the others by the magical ones.
    const bool physical = move.element == 7;
    const double attack = me.now[physical ? PhysicalAttack : MagicalAttack];
    const double defense = foe.now[physical ? PhysicalDefense : MagicalDefense];
    double element = 1;
    if (const int e = edge(move.element, foe))
        element += e > 0 ? numbers().elementBonus : -numbers().elementPenalty;
    // No luck is in it, so worth() can use it as an estimate. Damage 10 at size 2 with attack 30
    // against defense 20 gives 30, and an edge with a bonus of 0.5 makes it 45.
    return move.damage * (enchanted ? numbers().enchanted : 1) * sizeAt(me.level) * attack / defense *
           element;
}
int stumble(Fighter& me) {
    // The fighter's own attack meets its own defense.
    const double damage =
        numbers().stumbleDamage * sizeAt(me.level) * me.now[PhysicalAttack] / me.now[PhysicalDefense];
    const int hurt = std::max(1, int(std::lround(damage)));
    me.health -= hurt;
    return hurt;
}

// The illness as it affects this fighter, or nothing if it is immune.
static std::optional<Fighter::Illness> illness(const Fighter& who, Ill ill, int hit, double mend) {
    if (who.neverIll[ill] || who.immune[ill]) return {};
    const Numbers& rules = numbers();
    // Bosses suffer half from poison and disease, and sleep or confusion holds them for one round.
    const double share = who.boss ? 0.5 : 1;
    switch (ill) {
        case Sleep:
            // Sleep under way is not prolonged, and neither is confusion. Poison and the rest
            // start afresh.
            if (who.ill(Sleep)) return {};
            return {{who.boss ? 1 : rules.sleepRounds}};
        case Confuse:
            if (who.ill(Confuse)) return {};
            return {{who.boss ? 1 : rules.confuseRounds}};
        case Poison:
            return {{rules.poisonRounds, rules.poison * who.maxHealth * share}};
        case Burning:
            // Depends on the blow that brought it: a hit of 40 at a rate of 0.1 burns for 4 each
            // turn.
            return {{rules.poisonRounds, rules.burn * hit}};
        case Mending:
            // Negative harm is healing; endTurn() tells the two apart by the sign.
            return {{rules.poisonRounds, -mend * who.maxHealth}};
        case Disease:
            // The count only has to be above zero, as endTurn() does not lower it for the disease.
            return {{99, rules.diseaseHurts * who.maxHealth * share}};
        default:
            return {};
    }
}

std::vector<Hit> use(Fighter& me, Fighter& foe, Fighter::Known& known, Random& luck, double force) {
    const Move& move = *known.move;
    // A move with no maximum of charges can be used without end. For the others the caller must
    // have checked that one is left.
    if (move.charges) --known.left;
    me.last = &move;
    // Enchanted moves with damage hit harder. Those without are surer and have a stronger effect.
    const double better = known.enchanted && move.damage <= 0 ? numbers().enchanted : 1;
    const double sure = move.accuracy * me.now[Accuracy] * better;
    // Moves on oneself cannot miss, nor can the move after a miss.
    if (!move.onSelf && !me.missed && luck.real() >= sure) {
        me.missed = true;  // so the next one hits
        Hit miss;
        miss.landed = false;
        return {miss};
    }
    me.missed = false;
    Fighter& target = move.onSelf ? me : foe;
    std::vector<Hit> hits;
    int damage = 0;
    if (move.damage > 0) {
        // Accuracy beyond 1 is not lost: a value of 1.2 makes the blow 20% harder.
        const double harder = move.onSelf ? 1 : std::max(1.0, sure);
        const double lucky = luck.real(1 - numbers().luck, 1 + numbers().luck);
        damage = std::max(1, int(std::lround(force * blow(me, foe, move, known.enchanted) * harder * lucky)));
        Hit hit;
        hit.health = -damage;
        hit.edge = edge(move.element, foe);
        // Damage goes to the foe even if the move's other effects are for the user.
        foe.health -= damage;
        if (foe.ill(Sleep) && luck.real() < numbers().wakes) {
            // Waking brings immunity, so the same move cannot put the foe back to sleep further
            // down.
            foe.cure(Sleep);
            hit.wakes = true;
        }
        hits.push_back(hit);
        if (move.drain > 0 && me.health < me.maxHealth) hits.push_back(heal(me, damage * move.drain));
    }
    if (move.heal > 0) hits.push_back(heal(me, me.maxHealth * move.heal * better));
    const bool more = move.brings != Healthy || move.changes.any();
    // One draw decides over illness and changed stats together. A target that has fallen gets
    // neither.
    if (more && !target.down() && luck.real() < move.chance) {
        if (move.brings != Healthy)
            if (const auto ill = illness(target, move.brings, damage, move.mend * better)) {
                target.ills[move.brings] = *ill;
                Hit hit;
                hit.onSelf = move.onSelf;
                hit.ill = move.brings;
                hit.rounds = ill->rounds;
                hits.push_back(hit);
            }
        if (move.changes.any()) {
            Changes changes = move.changes;
            // Grown by the level of the one who is changed, not of the one who uses the move.
            for (size_t stat = 0; stat < StatCount; ++stat)
                changes.stats[stat] = grownChange(target, Stat(stat), changes.stats[stat] * better);
            Hit hit = change(target, changes);
            hit.onSelf = move.onSelf;
            if (hit.changes.any()) hits.push_back(hit);
        }
    }
    // The caller can count on at least one Hit.
    if (hits.empty()) {  // the move had no effect
        Hit nothing;
        nothing.onSelf = move.onSelf;
        hits.push_back(nothing);
    }
    return hits;
}

std::vector<Passing> endTurn(Fighter& me, const Fighter& foe) {
    std::vector<Passing> all;
    for (size_t i = 0; i < IllCount; ++i) {
        Fighter::Illness& ill = me.ills[i];
        if (!ill.rounds) continue;
        Passing passing{Ill(i)};
        if (ill.hurts < 0)
            passing.health = heal(me, -ill.hurts).health;
        else if (ill.hurts > 0 && !foe.down()) {  // not after the last blow of a fight
            passing.health = -std::max(1, int(std::lround(ill.hurts)));
            me.health += passing.health;
        }
        // The disease stays until the fighter rests or is cured.
        if (i != Disease) --ill.rounds;
        passing.over = !ill.rounds;
        // Has to come before the loop over immunities, which takes off the extra round at once:
        // with 3 rounds in the rules, 4 are set here and 3 remain.
        if (passing.over) me.cure(Ill(i));
        // An illness without harm, such as sleep, is told only when it ends.
        if (passing.health || passing.over) all.push_back(passing);
    }
    for (size_t i = 0; i < IllCount; ++i) {
        if (!me.immune[i]) continue;
        --me.immune[i];
        if (!me.immune[i]) all.push_back({Ill(i), 0, true, true});
    }
    return all;
}

// ---- catching and running -----------------------------------------------------------------------

int catchChance(const Fighter& foe, int levelsAhead, double hand) {
    const Numbers& rules = numbers();
    // Reaches 1 when 5% of health is left, so there is no need to go lower.
    const double wounds = std::min(1.0, (1 - double(foe.health) / foe.maxHealth) / 0.95);
    // Runs evenly from the chance at full health to that of a weak foe. With 20 and 60, a foe at
    // half health has wounds of 0.53 and a chance of about 41 before its ease.
    double chance = (rules.catchWhole + (rules.catchWeak - rules.catchWhole) * wounds) * foe.ease;
    chance += rules.catchLevel * levelsAhead;
    if (foe.helpless()) chance += rules.catchHelpless;
    // The limits come last, after the hand, so no catch is hopeless or certain by this number.
    return int(std::lround(std::clamp(chance * hand, 5.0, 95.0)));
}
double fleeChance(const Fighter& me, const Fighter& foe, int triesBefore) {
    // Grows with the ratio of speeds and with each failed try, and may pass 1. With 0.5 and speeds
    // of 30 and 20 it is 0.75; one earlier try at 0.2 makes it 0.95.
    return numbers().flee * me.now[Speed] / foe.now[Speed] + numbers().fleeAgain * triesBefore;
}

}  // namespace sandbox::fight
