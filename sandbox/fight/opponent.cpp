/*
 * Decides a computer opponent's turn in up to three steps. It may first switch, if the elements
 * are against it and a better team mate is ready; then it may take a usable move at random;
 * otherwise it takes the one with the highest estimate. Estimates put damage, healing, illness and
 * changed stats on one scale, shares of full health, weighted by the opponent's manner. The fight
 * itself is only read: the result is a Choice for the caller to carry out, and the one thing that
 * advances is the luck passed in.
 */
#include "sandbox/fight/opponent.h"
#include <algorithm>
#include <cmath>
#include <map>
#include "sandbox/fight/foes.h"

namespace sandbox::fight {

const Manner& mannerOf(const std::string& name) {
    static const auto all = [] {
        std::map<std::string, Manner> all;
        for (const auto& [name, hash, data] : foesData()["manners"].members()) {
            Manner& manner = all[name];
            data.read("clever", manner.clever);
            data.read("heals_below", manner.healsBelow);
            data.read("switches", manner.switches);
            data.read("heavy", manner.heavy);
            data.read("status", manner.status);
        }
        return all;
    }();
    const auto found = all.find(name);
    // An unknown name plays like "clever". That row must exist in the data, because at throws
    // without it.
    return found == all.end() ? all.at("clever") : found->second;
}

static double factor(int edge) {
    if (!edge) return 1;
    return edge > 0 ? 1 + numbers().elementBonus : 1 - numbers().elementPenalty;
}
// Above 0 if the elements favour the first fighter, and swapping the two flips the sign. A fighter
// of two elements counts with its better one. If one has the edge and the other the penalty, the
// result is bonus plus penalty.
double fits(const Fighter& one, const Fighter& other) {
    const auto best = [](const Fighter& from, const Fighter& at) {
        double best = 0;
        for (int element : partsOf(from.element)) best = std::max(best, factor(edge(element, at)));
        return best;
    };
    return best(one, other) - best(other, one);
}

// The value of changed stats, measured in damage.
static double worthOfChanges(const Fighter& me, const Fighter& foe, const Move& move) {
    // How much each stat matters in a fight: most moves are elemental.
    constexpr std::array<double, StatCount> part{0.3, 0.8, 0.2, 0.8, 0.2, 0.8};
    const Fighter& who = move.onSelf ? me : foe;
    // A shield is worth something only while the foe knows a move with an edge over this fighter.
    if (move.changes.shield) {
        const bool needed = std::any_of(foe.moves.begin(), foe.moves.end(),
                                        [&](auto& known) { return edge(known.move->element, me) > 0; });
        return needed && !me.shielded ? 0.25 : 0;
    }
    // Changed stats pay off over time, so the lower share of health of the two scales them: at 0.8
    // and 0.25 they count a quarter.
    const double young = std::min(double(foe.health) / foe.maxHealth, double(me.health) / me.maxHealth);
    double sum = 0;
    for (size_t stat = 0; stat < StatCount; ++stat) {
        const double by = move.changes.stats[stat];
        // A second change in the same direction counts as nothing, since change() keeps the
        // stronger one and does not add them up.
        if (by == 0 || (by > 0 ? who.raised : who.lowered)[stat] != 0) continue;
        const double change = std::abs(grownChange(who, Stat(stat), by)) / who.base[stat];
        // Flattens large changes: half of the base counts as 0.5 / 1.5, a third, and all of it as
        // a half.
        sum += part[stat] * change / (1 + change) * young;
    }
    return sum;
}
static double worthOfIllness(const Fighter& foe, const Move& move, double hit) {
    const double left = double(foe.health) / foe.maxHealth;
    const Ill ill = move.brings;
    // Mending is left to worth(), which counts it as healing.
    if (ill == Healthy || ill == Mending || foe.ill(ill) || foe.immune[ill] || foe.neverIll[ill]) return 0;
    switch (ill) {
        case Sleep:
            return 0.3 * (foe.boss ? 0.4 : 1);
        case Confuse:
            return 0.2 * (foe.boss ? 0.4 : 1);
        case Poison:
            return std::min(left, 3 * numbers().poison);
        case Burning:
            return std::min(left, 3 * numbers().burn * hit / foe.maxHealth);
        default:
            return 0.12 * left;
    }
}

double worth(const Fighter& me, const Fighter& foe, const Fighter::Known& known, const Manner& manner) {
    const Move& move = *known.move;
    // After a miss the next move is sure to land, as use() has it.
    const double chance = me.missed ? 1 : std::min(1.0, move.accuracy * me.now[Accuracy]);
    double value = 0, hit = 0;
    if (move.damage > 0) {
        hit = blow(me, foe, move, known.enchanted);
        // Damage beyond the foe's health adds nothing, but a likely last blow earns 0.3 more.
        // Against 40 of 100 health, a hit of 50 gives 0.4 + 0.3, because 47.5 is still enough.
        value = std::min(hit, double(foe.health)) / foe.maxHealth + (hit * 0.95 >= foe.health ? 0.3 : 0);
        value += std::min(hit * move.drain, double(me.maxHealth - me.health)) / me.maxHealth * 0.7;
        if (move.charges) value *= manner.heavy;
    }
    const double more = move.changes.any() ? worthOfChanges(me, foe, move) : worthOfIllness(foe, move, hit);
    value += more * move.chance * manner.status;
    const double hurt = 1 - double(me.health) / me.maxHealth;
    // The share of health left decides: below the manner's limit healing counts five times as much
    // as above it.
    const double need = 1 - hurt < manner.healsBelow ? 1.5 : 0.3;
    value += std::min(move.heal, hurt) * need;
    if (!me.ill(Mending)) value += std::min(2.5 * move.mend, hurt) * need;
    return value * chance;
}

// A better fighter in the team, if the elements are against the present one.
static const Fighter* better(const Side& mine, const Fighter& foe) {
    const auto value = [&](const Fighter& fighter) {
        return fits(fighter, foe) + 0.3 * fighter.health / fighter.maxHealth;
    };
    const Fighter* best = nullptr;
    for (size_t i = 1; i < mine.line.size(); ++i) {
        const Fighter& fighter = mine.team[mine.line[i]];
        if (!fighter.down() && (!best || value(fighter) > value(*best))) best = &fighter;
    }
    // Without an edge in elements or with 40% health or less, even the best one stays back.
    return best && fits(*best, foe) > 0 && best->health > 0.4 * best->maxHealth ? best : nullptr;
}

Choice play(const Fight& fight, int side, const Manner& manner, Random& luck) {
    const Side& mine = fight.side(side);
    const Fighter &me = mine.now(), &foe = fight.side(1 - side).now();
    // Luck is drawn only if somebody could step in, and the elements are compared last.
    if (mine.line.size() > 1 && luck.real() < manner.switches && fits(me, foe) < 0)
        if (const Fighter* next = better(mine, foe)) return {Choice::Switch, next->id};

    std::vector<const Fighter::Known*> usable;
    for (const Fighter::Known& known : me.moves)
        if (known.usable()) usable.push_back(&known);
    if (usable.empty()) return {};
    if (luck.real() >= manner.clever)
        return {Choice::UseMove, usable[size_t(luck.whole(0, int(usable.size()) - 1))]->move->id};
    const Fighter::Known* best = nullptr;
    // Below zero, so that a move worth nothing can still be chosen and best is set.
    double most = -1;
    for (const Fighter::Known* known : usable) {
        double value = worth(me, foe, *known, manner) * luck.real(0.85, 1.15);
        if (known->move == me.last) value *= 0.8;  // for variety
        if (value <= most) continue;
        most = value;
        best = known;
    }
    return {Choice::UseMove, best->move->id};
}

}  // namespace sandbox::fight
