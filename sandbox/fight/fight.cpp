/*
 * Runs a fight between two sides, turn by turn, and reports what happens as a list of events.
 * begin() decides who starts; after that choose() or expire() ends the turn of the side in turn_,
 * and giveUp() can end the fight between turns. Both lead to endTurn(), which applies illnesses,
 * replaces the fallen and calls startTurn() for the next turn. Each side has a line of positions
 * in its team: the front one fights, and those that are down stay at the end. Once over_ is set,
 * nothing more is accepted.
 */
#include "sandbox/fight/fight.h"
#include <algorithm>
#include <cmath>

namespace sandbox::fight {

Thing readThing(const Value& item) {
    Thing thing;
    thing.told = item;
    item.read("item_id", thing.id);
    item.read("item_count", thing.count);
    item.read("level", thing.level);
    item["a"].read("health", thing.health);
    item["does"].read("charges", thing.charges);
    thing.escape = item["does"].has("flee");
    thing.changes = readChanges(item["a"]);
    // Things state their changes in percent, unlike what readChanges() has just filled in, so the
    // numbers are overwritten. atoi() stops at the sign: "30%" becomes 0.3, which drink() later
    // multiplies by the fighter's base value.
    for (size_t i = 0; i < StatCount; ++i)  // "30%"
        thing.changes.stats[i] = std::atoi(item["a"].at(STATS[i]).toText().c_str()) / 100.0;
    thing.move = moveOf(item["ability_id"].toInt());
    thing.magic = item["category"].text() == "special";
    thing.looks = thing.move;
    // A thing without a move of its own still needs one to be shown with.
    if (!thing.looks) thing.looks = moveOf(thing.health ? "mend" : "buff");
    return thing;
}

// A side with an empty team counts as beaten, too.
bool Side::beaten() const {
    return std::all_of(team.begin(), team.end(), [](const Fighter& f) { return f.down(); });
}

Fight::Fight(Side ours, Side theirs, Terms terms, uint64_t seed)
    : sides_{std::move(ours), std::move(theirs)}, terms_(terms), luck_(seed) {
    // The line is built anew, whatever the sides bring along. The partition is stable, so those
    // able to fight keep their order in the team.
    for (Side& side : sides_) {
        side.line.clear();
        for (size_t i = 0; i < side.team.size(); ++i) side.line.push_back(i);
        // Tamlings that fainted before the fight move to the end of the line.
        std::stable_partition(side.line.begin(), side.line.end(),
                              [&](size_t i) { return !side.team[i].down(); });
    }
}

Fight::Events Fight::begin() {
    Events told;
    for (int side : {1, 0}) told.push_back({Event::Enters, side, 0, sides_[size_t(side)].now().id});
    // Rounded for this comparison only: 40.2 against 39.8 is a tie, and luck decides. endTurn()
    // uses the exact speeds.
    const double ours = std::round(sides_[0].now().now[Speed]),
                 theirs = std::round(sides_[1].now().now[Speed]);
    // Side 0 is ours, so a true comparison gives 1, the other side.
    turn_ = ours == theirs ? luck_.whole(0, 1) : ours < theirs;
    startTurn(told);
    return told;
}

// ---- choices ------------------------------------------------------------------------------------

Fight::Events Fight::choose(int side, const Choice& choice) {
    Events told;
    // A refused choice returns an empty list, and the events act() has noted so far are dropped.
    // The turn stays open, and the side can choose again.
    if (over_ || side != turn_ || !act(side, choice, told)) return {};
    endTurn(told);
    return told;
}
Fight::Events Fight::expire() {
    if (over_) return {};
    Events told{{Event::TurnPasses, turn_}};
    endTurn(told);
    return told;
}
// Works for either side, whether or not it is its turn.
Fight::Events Fight::giveUp(int side) {
    Events told;
    if (!over_) finish(1 - side, told);
    return told;
}

static Event passed(int side, Ill ill) {
    Event event{Event::Passes, side};
    event.passed.push_back({ill, 0, true});
    return event;
}

// Immunity also ends the present illness.
static void cure(int side, Fighter& me, const Changes& changes, Fight::Events& told) {
    for (int i = 0; i < IllCount; ++i)
        if (changes.immune[size_t(i)] && me.ill(Ill(i))) {
            me.cure(Ill(i));
            told.push_back(passed(side, Ill(i)));
        }
}

// Carries out one choice without ending the turn, which is left to choose(). False means that the
// choice is not possible, so the tests must come before anything is changed or spent.
bool Fight::act(int side, const Choice& choice, Events& told) {
    Fighter &me = sides_[size_t(side)].now(), &foe = sides_[size_t(1 - side)].now();
    told.push_back({Event::TurnEnds, side});
    switch (choice.kind) {
        case Choice::UseMove: {
            Fighter::Known* move = me.known(choice.id);
            if (!move || !move->usable()) return false;
            if (me.ill(Confuse) && luck_.real() < numbers().stumble) {
                // A stumble costs a charge as well. Moves with no charges at all are not limited
                // and have nothing to count down.
                if (move->move->charges) --move->left;
                told.push_back({Event::Hurts, side, -stumble(me)});
                return true;
            }
            // startTurn() has counted the present turn already, so a sum of 1 means the very first
            // turn of the fight.
            const double force = turns_[0] + turns_[1] == 1 ? numbers().opening : 1;
            Event acts{Event::Acts, side};
            acts.with = *move;
            // After a miss the next blow always hits. In the lesson the player's blows always do.
            if (terms_.lesson && side == 0) me.missed = true;
            acts.hits = use(me, foe, *move, luck_, force);
            told.push_back(acts);
            if (acts.hits[0].wakes) told.push_back(passed(1 - side, Sleep));
            if (move->move->onSelf) cure(side, me, move->move->changes, told);
            break;
        }
        case Choice::UseThing:
            return useThing(side, choice.id, told);
        case Choice::Switch:
            return switchTo(side, choice.id, told);
        case Choice::Catch:
        case Choice::CatchForSure:
            if (!terms_.wild || side != 0) return false;
            // The try costs a page even if it fails. CatchForSure needs no page and takes none.
            if (choice.kind == Choice::Catch && sides_[0].pages <= 0) return false;
            if (choice.kind == Choice::Catch) --sides_[0].pages;
            tryToCatch(side, choice.kind == Choice::CatchForSure, told);
            break;
        case Choice::Flee:
            tryToFlee(side, told);
            break;
        case Choice::Nothing:
            break;
    }
    return true;
}

// What a potion does for a fighter; nothing if the fighter has it all already.
static std::vector<Hit> drink(Fighter& me, const Thing& thing) {
    std::vector<Hit> hits{heal(me, thing.health)};
    int given = 0;
    for (Fighter::Known& move : me.moves) {
        // Each move is filled up to its limit, and the largest gain is the one reported. With 5
        // charges, a move at 8 of 10 gains 2 and one at 3 of 10 gains 5, so 5 is told.
        const int before = move.left;
        move.left = std::min(move.move->charges, before + thing.charges);
        given = std::max(given, move.left - before);
    }
    hits.push_back({.onSelf = true, .charges = given});
    Changes changes = thing.changes;
    for (size_t i = 0; i < StatCount; ++i) changes.stats[i] *= me.base[i];
    hits.push_back(change(me, changes));
    std::erase_if(hits, [](const Hit& hit) { return !hit.health && !hit.charges && !hit.changes.any(); });
    return hits;
}

bool Fight::useThing(int side, int id, Events& told) {
    Side& mine = sides_[size_t(side)];
    Fighter &me = mine.now(), &foe = sides_[size_t(1 - side)].now();
    const auto found =
        std::find_if(mine.things.begin(), mine.things.end(), [id](auto& t) { return t.id == id; });
    if (found == mine.things.end()) return false;
    Thing& thing = *found;
    // Besides being there, a thing must not be above the fighter's level, and a side can use only
    // one magic thing in a fight.
    if (thing.count <= 0 || thing.level > me.level || (thing.magic && mine.magicUsed)) return false;
    if (thing.escape && !terms_.wild) return false;  // it does not work on people and bosses
    const std::vector<Hit> gains = drink(me, thing);
    if (gains.empty() && !thing.move && !thing.escape) return false;
    --thing.count;
    mine.magicUsed |= thing.magic;
    if (thing.escape) {
        mine.flights = 99;  // each failed try raises the chance: this one will succeed
        tryToFlee(side, told);
        return true;
    }
    Event acts{Event::Acts, side};
    // The event points into the side's own list, so it must be read while the fight exists and
    // that list is not rearranged. The count there is already lowered.
    acts.thing = &thing;
    acts.with = {thing.looks, false, 1};
    if (thing.move) acts.hits = use(me, foe, acts.with, luck_);
    acts.hits.insert(acts.hits.end(), gains.begin(), gains.end());
    told.push_back(acts);
    if (acts.hits[0].wakes) told.push_back(passed(1 - side, Sleep));
    cure(side, me, thing.changes, told);
    return true;
}

bool Fight::switchTo(int side, int id, Events& told) {
    Side& mine = sides_[size_t(side)];
    // The search starts behind the front, so the one that is fighting cannot be chosen, and
    // neither can one that is down.
    const auto next = std::find_if(mine.line.begin() + 1, mine.line.end(),
                                   [&](size_t i) { return mine.team[i].id == id && !mine.team[i].down(); });
    if (next == mine.line.end()) return false;
    told.push_back({Event::Leaves, side, 0, mine.now().id});
    mine.now().leave();
    // The one that leaves goes behind the last one that can still fight.
    const size_t gone = mine.line[0], comes = *next;
    mine.line.erase(next);
    mine.line.erase(mine.line.begin());
    const auto fallen =
        std::find_if(mine.line.begin(), mine.line.end(), [&](size_t i) { return mine.team[i].down(); });
    mine.line.insert(fallen, gone);
    mine.line.insert(mine.line.begin(), comes);
    told.push_back({Event::Enters, side, 0, id});
    return true;
}

// In percent. The difference in levels is positive when our fighter is the higher one.
int Fight::chanceToCatch(int side) const {
    if (terms_.lesson) return 100;
    const Side& mine = sides_[size_t(side)];
    const Fighter& foe = sides_[size_t(1 - side)].now();
    return catchChance(foe, mine.now().level - foe.level, mine.hand);
}
void Fight::tryToCatch(int side, bool sure, Events& told) {
    if (sure || luck_.real() * 100 < chanceToCatch(side)) {
        caught_ = true;
        told.push_back({Event::Caught, side, 0, sides_[size_t(1 - side)].now().id});
        return finish(side, told);
    }
    told.push_back({Event::NotCaught, side});
}

void Fight::tryToFlee(int side, Events& told) {
    Side& mine = sides_[size_t(side)];
    const Fighter& foe = sides_[size_t(1 - side)].now();
    // Luck is asked only in the wild; from people and bosses one always gets away, but loses the
    // fight by it.
    const bool held = terms_.wild && luck_.real() >= fleeChance(mine.now(), foe, mine.flights);
    ++mine.flights;
    if (held) {
        told.push_back({Event::NotFled, side});
        return;
    }
    told.push_back({Event::Fled, side});
    // Ends the fight without finish(), so Fled is the last event and no Over follows. A winner of
    // -1 means nobody.
    over_ = fled_ = true;
    winner_ = terms_.wild ? -1 : 1 - side;
}

// ---- from turn to turn --------------------------------------------------------------------------

void Fight::startTurn(Events& told) {
    ++turns_[size_t(turn_)];
    Fighter& me = sides_[size_t(turn_)].now();
    me.fought = true;
    // A sleeper's turn ends at once, and endTurn() starts the next one. If both sleep, this goes
    // back and forth within the same list of events until one can act or the fight is over.
    if (me.ill(Sleep)) {
        told.push_back({Event::TurnPasses, turn_});
        return endTurn(told);
    }
    told.push_back({Event::TurnStarts, turn_});
}

void Fight::endTurn(Events& told) {
    // A catch, an escape or a surrender has ended the fight already; no illness may act after
    // that.
    if (over_) return;
    Fighter &me = sides_[size_t(turn_)].now(), &foe = sides_[size_t(1 - turn_)].now();
    Event over{Event::Passes, turn_};
    for (const Passing& passing : fight::endTurn(me, foe)) {
        if (passing.health) told.push_back({Event::Hurts, turn_, passing.health});
        if (passing.over) over.passed.push_back(passing);
    }
    if (!over.passed.empty()) told.push_back(over);
    told.push_back({Event::Changed});
    // Both fighters as they are after the illnesses, but before any fallen one is replaced.
    told.back().both = {sides_[0].now(), sides_[1].now()};
    // If the last fighters of both sides go down together, side 0 is looked at first and loses;
    // over_ then keeps side 1 from falling as well.
    for (int side : {0, 1})
        if (!over_ && sides_[size_t(side)].now().down()) fall(side, told);
    if (over_) return;

    const double ours = sides_[0].now().now[Speed], theirs = sides_[1].now().now[Speed];
    // The faster side gathers a lead that buys an extra turn. Speeds 60 and 20 add 40 / 80 / 2 =
    // 0.25 each turn. When side 0 starts, the lead is 1 after the fourth turn, which was side 1's;
    // after the fifth it is 1.25, so side 0 goes again and 0.25 remains. The speeds must not add
    // up to zero.
    lead_ += (ours - theirs) / (ours + theirs) / 2;
    if (std::abs(lead_) >= 1 && (lead_ > 0) == (turn_ == 0))
        lead_ -= lead_ > 0 ? 1 : -1;  // another turn for the faster one
    else
        turn_ = 1 - turn_;
    startTurn(told);
}

void Fight::fall(int side, Events& told) {
    Side& mine = sides_[size_t(side)];
    mine.now().health = 0;
    told.push_back({Event::Falls, side, 0, mine.now().id});
    if (mine.beaten()) return finish(1 - side, told);
    // The fallen one goes to the very end. As those that are down are kept last, the next in line
    // can fight whenever the side is not beaten.
    std::rotate(mine.line.begin(), mine.line.begin() + 1, mine.line.end());
    told.push_back({Event::Enters, side, 0, mine.now().id});
}

void Fight::finish(int winner, Events& told) {
    over_ = true;
    winner_ = winner;
    told.push_back({Event::Over});
}

}  // namespace sandbox::fight
