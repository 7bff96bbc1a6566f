// One fight: it takes choices and returns what happened. lines/match.h connects it with players.
#pragma once
#include "sandbox/fight/rules.h"

namespace sandbox::fight {

// Something used in a fight: a potion, a scroll.
struct Thing {
    Value told;  // as the game reads it
    int id = 0, count = 1, level = 0;
    int health = 0, charges = 0;
    Changes changes;              // of stats: by these shares of a fighter's own
    const Move* move = nullptr;   // of a scroll
    const Move* looks = nullptr;  // the move whose scene is shown
    bool magic = false;           // once a fight
    bool escape = false;
};
Thing readThing(const Value& item);

struct Side {
    std::vector<Fighter> team;
    std::vector<Thing> things;
    std::vector<size_t> line;  // places in the team: of the one who fights, then of those who follow
    int flights = 0;           // tries to run away
    double hand = 1;           // how well it catches
    int pages = 0;             // empty ones in its book: tries to catch
    bool magicUsed = false;

    Fighter& now() { return team[line[0]]; }
    const Fighter& now() const { return team[line[0]]; }
    bool beaten() const;
};

struct Choice {
    enum Kind { Nothing, UseMove, UseThing, Switch, Catch, CatchForSure, Flee } kind = Nothing;
    int id = 0;  // of the move, the thing or the Tamling
};

struct Event {
    enum Kind {
        Enters,
        Leaves,
        TurnStarts,
        TurnEnds,
        TurnPasses,  // asleep, or too late
        Acts,        // with a move or a thing
        Hurts,       // poison and the like; also heals
        Passes,      // illnesses and immunities that are over
        Changed,     // how both fighters stood
        Falls,
        Caught,
        NotCaught,
        Fled,
        NotFled,
        Over
    } kind;
    int side = 0;
    int health = 0;
    int id = 0;  // of the Tamling
    std::vector<Hit> hits{};
    Fighter::Known with{};         // the move
    const Thing* thing = nullptr;  // or the thing
    std::vector<Passing> passed{};
    std::vector<Fighter> both{};  // their state at that time
};

class Fight {
public:
    // How one gets out of it: by luck, or by giving up. Only wild ones are caught.
    struct Terms {
        bool wild = true;
        bool lesson = false;  // the first of all: nothing goes wrong
    };
    Fight(Side ours, Side theirs, Terms terms, uint64_t seed);

    using Events = std::vector<Event>;
    Events begin();
    // Nothing happens if it is not this side's turn, or if it cannot do this now.
    Events choose(int side, const Choice& choice);
    Events expire();  // the turn that runs
    Events giveUp(int side);

    const Side& side(int i) const { return sides_[size_t(i)]; }
    int turn() const { return over_ ? -1 : turn_; }
    bool over() const { return over_; }
    int winner() const { return winner_; }  // -1: nobody
    bool caught() const { return caught_; }
    bool fled() const { return fled_; }
    int turns(int side) const { return turns_[size_t(side)]; }
    int chanceToCatch(int side) const;
    bool wild() const { return terms_.wild; }
    Random& luck() { return luck_; }

private:
    bool act(int side, const Choice& choice, Events& told);
    bool useThing(int side, int id, Events& told);
    bool switchTo(int side, int id, Events& told);
    void tryToCatch(int side, bool sure, Events& told);
    void tryToFlee(int side, Events& told);
    void endTurn(Events& told);
    void fall(int side, Events& told);
    void startTurn(Events& told);
    void finish(int winner, Events& told);

    std::array<Side, 2> sides_;
    Terms terms_;
    Random luck_;
    int turn_ = 0, winner_ = -1;
    double lead_ = 0;  // of the faster one; a whole one is a turn more
    std::array<int, 2> turns_{};
    bool over_ = false, caught_ = false, fled_ = false;
};

}  // namespace sandbox::fight
