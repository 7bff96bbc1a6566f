// One fight on the fight server: its seats, its clock, and the messages to both sides. sandbox/fight decides
// what happens.
#pragma once
#include "sandbox/fight/foes.h"
#include "sandbox/fight/opponent.h"
#include "sandbox/lines.h"

namespace sandbox {

enum class Kind { Wild, Person, Boss, Zad, Tutorial, Arena, Duel };

// What a fight is about, apart from those who fight.
struct Occasion {
    Kind kind = Kind::Wild;
    std::string boss{};   // its element
    int npc = 0;          // a character of the world
    std::string arena{};  // "normal", "valor", "daily"
    std::string game{};   // the edition in which it counts
    Value config{};       // more for the game: "return", "not_obtained"
    bool timed() const { return kind == Kind::Arena || kind == Kind::Duel; }  // with a clock to be seen
};

class Match;
class FightGuest : public LineGuest {
public:
    using LineGuest::LineGuest;
    void told(const Value& command) override;

private:
    friend class Match;
    void left() override;
    Ref<Match> match_;
    int side_ = 0;
};

class Match : public Object {
public:
    struct Seat {
        int pid = -1;
        Value player;        // name, avatar, level and so on, as the other side sees them
        std::string manner;  // how the sandbox plays this side; "": a person does
        fight::Side side;    // goes into the fight
        FightGuest* guest = nullptr;
        int loaded = 0;  // percent of the pictures
        bool ready = false;
        bool person() const { return manner.empty(); }
    };
    // Each side joins by a name of its own, which cannot be guessed: else the first to come could take the
    // other seat as well.
    using Names = std::array<std::string, 2>;
    static Names open(Occasion occasion, Seat first, Seat second);
    static Ref<Match> find(const std::string& name);

    Match(Names names, Occasion occasion, Seat first, Seat second);
    bool join(FightGuest& guest, const std::string& name, int pid);
    void hear(int side, const std::string& command, const Value& arguments);
    void left(int side);

private:
    using Events = fight::Fight::Events;
    void tell(const std::string& name, std::vector<Value::Member> arguments = {});
    void tellPlayers(int side);
    void tell(const Events& events);
    void tell(const fight::Event& event);
    void startTurn(int side);
    void tellTurn(int side);
    void next(double seconds, Fn<void()> step);
    void play();  // the turn of a side that is no person
    void choose(int side, const fight::Choice& choice);
    // Makes changes that a player is told of next. If they cannot be written to the disk, they are undone, and
    // the fight ends without a result.
    bool keep(const Fn<void()>& change);
    // Tells that it is over, and the results, also to a player who ran away.
    void finish(const std::string& news = "GAME_OVER", std::vector<Value::Member> arguments = {});
    void kill(const std::string& why);
    void close();

    const Names names_;
    const Occasion occasion_;
    std::array<Seat, 2> seats_;
    fight::Fight fight_;
    bool begun_ = false, closed_ = false;
    int caught_ = 0;     // the id of a caught Tamling that waits for its name
    int clock_ = 0;      // the timer of what comes next
    double scenes_ = 0;  // when the game will have shown what it was told
    double turnEnds_ = 0;
};

// What the game reads.
Value describe(const fight::Fighter& fighter, int pid, int order);
Value describe(const fight::Hit& hit, int side, const std::array<int, 2>& pids,
               const fight::Fighter::Known& with);
Value state(const fight::Fighter& fighter, int pid);
Value statuses(const std::vector<fight::Passing>& passed);
double duration(const fight::Event& event);  // of its scenes, in seconds

}  // namespace sandbox
