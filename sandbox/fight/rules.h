// The rules of fights, as described in data/fight/rules.md: plain functions over plain data, which get the
// dice as an argument.
#pragma once
#include <array>
#include <optional>
#include <string>
#include <vector>
#include "platform/base/clock.h"
#include "platform/data/value.h"

namespace sandbox::fight {

using platform::Random;
using platform::Value;

enum Stat { Speed, MagicalAttack, PhysicalAttack, MagicalDefense, PhysicalDefense, Accuracy, StatCount };
inline constexpr const char* STATS[] = {"speed",           "magical_attack",   "physical_attack",
                                        "magical_defense", "physical_defense", "accuracy"};
enum Ill { Sleep, Confuse, Poison, Burning, Mending, Disease, IllCount, Healthy = IllCount };
inline constexpr const char* ILLS[] = {"sleep", "confuse", "poison", "dot", "hot", "disease"};

// What changes a fighter until it leaves the stage. Immunities last some rounds.
struct Changes {
    std::array<double, StatCount> stats{};
    bool shield = false;  // no element strikes it harder
    std::array<bool, IllCount> immune{};
    bool any() const;
};
Changes readChanges(const Value& attributes);

struct Move {
    Value told;  // as the game reads it
    int id = 0, element = 0, charges = 0;
    double damage = 0, accuracy = 1, chance = 1;
    double heal = 0, mend = 0, drain = 0;  // parts of one's health, or of the blow
    bool onSelf = false;
    Ill brings = Healthy;
    Changes changes;
    std::string package() const;  // "bash" for "impact_bash.swf"
};
const Move* moveOf(int id);
const Move* moveOf(std::string_view package);

struct Fighter {
    struct Known {
        const Move* move;
        bool enchanted = false;
        int left = 0;  // charges, if the move has any
        int slot = 0;
        bool usable() const { return left > 0 || !move->charges; }
    };
    struct Illness {
        int rounds = 0;
        double hurts = 0;  // a turn; below 0 it heals
    };
    Value told;  // as a player keeps it, or a boss's name and pictures
    int id = 0, species = 0, element = 0, level = 0, health = 0, maxHealth = 0;
    double ease = 0;  // how easily it is caught
    bool boss = false;
    std::vector<Known> moves;
    const Move* last = nullptr;  // that it has used
    std::array<double, StatCount> base{}, now{}, raised{}, lowered{};
    std::array<Illness, IllCount> ills;
    std::array<int, IllCount> immune{};     // rounds
    std::array<bool, IllCount> neverIll{};  // by its relics
    bool shielded = false, missed = false, fought = false;

    bool down() const { return health <= 0; }
    bool ill(Ill i) const { return ills[i].rounds > 0; }
    bool helpless() const { return ill(Sleep) || ill(Confuse); }
    Known* known(int move);
    void rest();   // whole again, with all charges
    void leave();  // the stage: changes and illnesses end, disease stays
    void cure(Ill);
};

// How old a species is, and what that makes of it.
int evolutionsAt(int level);
int grownAt(int level);  // an evolution counts as two levels
double sizeAt(int level);
int relicSlotsAt(int level);

// What a blow takes off before luck, and how the elements like each other.
std::vector<int> partsOf(int element);         // a dual element has two
int edge(int element, const Fighter& target);  // 1 stronger, -1 weaker, 0 neither
double blow(const Fighter& me, const Fighter& foe, const Move& move, bool enchanted = false);
double grownChange(const Fighter&, Stat, double by);                    // by a move: grows with evolutions
int catchChance(const Fighter& foe, int levelsAhead, double hand = 1);  // in percent
double fleeChance(const Fighter& me, const Fighter& foe, int triesBefore);

// The result of a move or an item, in the order of the messages.
struct Hit {
    bool onSelf = false, landed = true;
    int health = 0;  // below 0: damage
    int edge = 0;
    Ill ill = Healthy;
    int rounds = 0;
    int charges = 0;    // given back
    Changes changes{};  // what truly changed
    bool wakes = false;
};
std::vector<Hit> use(Fighter& me, Fighter& foe, Fighter::Known& known, Random& luck, double force = 1);
Hit change(Fighter& who, const Changes& changes);
Hit heal(Fighter& who, double by);
int stumble(Fighter& me);  // the damage

// A move as its card tells it: by how much it changes stats depends on the shape of who uses it.
Value cardOf(const Fighter& who, const Fighter::Known& known);

// The end of one's turn: illnesses bite, heal and pass.
struct Passing {
    Ill ill;
    int health = 0;
    bool over = false;
    bool immunity = false;  // it was this that has passed
};
std::vector<Passing> endTurn(Fighter& me, const Fighter& foe);

// All numbers of data/fight/numbers.json.
struct Numbers {
    int secondsPerTurn, sleepRounds, confuseRounds, poisonRounds, immuneRounds;
    double elementBonus, elementPenalty, catchWhole, catchWeak, catchLevel, catchHelpless, wildWeaker;
    double poison, burn, diseaseHurts, diseaseHeals, stumble, stumbleDamage, wakes, raiseStep, lowerStep;
    double luck, opening, enchanted, flee, fleeAgain;
    std::vector<int> evolves, relicSlots;
    Value all;
};
const Numbers& numbers();

}  // namespace sandbox::fight
