/*
 * Carries a fight from joining to its result. open() files the match under one name per seat;
 * guests join with name and pid, and when the sides are ready fight_ begins and returns events.
 * tell() passes these on to the games, and the start of a turn either sets the clock or lets the
 * computer play, whose events take the same way. finish() settles and saves before it tells the
 * result, while kill() ends the match without settling; both lead to close(), which removes the
 * names.
 */
#include "sandbox/lines/match.h"
#include <algorithm>
#include <cmath>
#include <map>
#include <random>
#include "sandbox/lines/rewards.h"

namespace sandbox {

using namespace fight;

// ---- joining ------------------------------------------------------------------------------------

static auto& matches() {  // by the names of both seats
    static std::map<std::string, Ref<Match>> all;
    return all;
}
Match::Names Match::open(Occasion occasion, Seat first, Seat second) {
    std::random_device chance;
    Names names;
    // Each name is four random numbers in a row, so two matches practically never share one.
    for (std::string& name : names)
        for (int i = 0; i < 4; ++i) name += std::to_string(chance());
    const auto match = make<Match>(names, std::move(occasion), std::move(first), std::move(second));
    // Both entries refer to the same match and keep it alive, even before anybody has joined,
    // until close() erases them.
    for (const std::string& name : names) matches()[name] = match;
    return names;
}
Ref<Match> Match::find(const std::string& name) {
    const auto found = matches().find(name);
    return found == matches().end() ? nullptr : found->second;
}

// The sides are moved out of the seats into fight_, so from here on teams and things must be read
// through fight_.side(), not from the seats. The members occasion_ and seats_ have to be
// initialised before fight_, which uses both.
Match::Match(Names names, Occasion occasion, Seat first, Seat second)
    : names_(std::move(names)),
      occasion_(std::move(occasion)),
      seats_{std::move(first), std::move(second)},
      fight_(std::move(seats_[0].side), std::move(seats_[1].side),
             {.wild = occasion_.kind == Kind::Wild || occasion_.kind == Kind::Tutorial,
              .lesson = occasion_.kind == Kind::Tutorial},
             dice().next()) {
    // Another player must not wait for one who never joins or never finishes loading. The computer can.
    after(this, 180, [this] {
        // True when the player has joined against the computer: then nobody else is kept waiting,
        // and loading may take longer than the 180 seconds.
        const bool patient = seats_[0].guest && !seats_[1].person();
        if (!begun_ && !patient) kill("The fight has not begun in time. A connection may be too slow.");
    });
}

// Takes a seat only if name and pid both fit, the seat is meant for a person and nobody sits there
// yet. A second line with the same name is therefore refused while the first one lasts.
bool Match::join(FightGuest& guest, const std::string& name, int pid) {
    for (int side : {0, 1}) {
        Seat& seat = seats_[size_t(side)];
        if (names_[size_t(side)] != name || seat.pid != pid || !seat.person() || seat.guest) continue;
        seat.guest = &guest;
        guest.side_ = side;
        tellPlayers(side);
        const Seat& other = seats_[size_t(1 - side)];
        // The other side may have sent its progress before this guest came, so the latest figure
        // is passed on now.
        if (other.loaded) guest.tell("GAME_PERCENT_LOADED", {{"percent", other.loaded}});
        if (other.person() && !other.guest)
            after(this, 30, [this, &other] {
                // Asked when the 30 seconds are over, since the other player may have joined by
                // then.
                if (!begun_ && !other.guest) kill(other.player["name"].toText() + " did not come.");
            });
        return true;
    }
    return false;
}

void FightGuest::left() {
    // match_ is emptied first, so a second call finds nothing to leave, while the local reference
    // keeps the match alive until its left() has returned.
    const Ref<Match> match = std::exchange(match_, nullptr);
    if (match) match->left(side_);
}
void FightGuest::told(const Value& command) {
    const std::string name = command["command"].toText();
    // Once joined, every command goes to the match. Before that only JOIN is heard.
    if (match_) return match_->hear(side_, name, command);
    if (name != "JOIN") return;
    const std::string game = command["game_id"].toText();
    const Ref<Match> match = Match::find(game);
    if (match && match->join(*this, game, command["pid"].toInt()))
        match_ = match;
    else
        LineGuest::tell("KILL", {{"message", "This fight is over."}});
}

// What leaving means depends on how far the fight has come: a catch that still waits for its name
// is kept and settled, a fight that has not begun is called off for both, and a running one is
// given up.
void Match::left(int side) {
    seats_[size_t(side)].guest = nullptr;
    if (closed_) return;
    if (caught_) return finish();
    if (!begun_) return kill(seats_[size_t(side)].player["name"].toText() + " has left.");
    tell(fight_.giveUp(side));
    // Giving up may already have closed the match through finish(). Closing again does no harm,
    // since the names are gone by then.
    close();
}

// ---- commands from the players ------------------------------------------------------------------

void Match::hear(int side, const std::string& name, const Value& said) {
    Seat &seat = seats_[size_t(side)], &other = seats_[size_t(1 - side)];
    if (closed_) return;
    if (name == "PLAYER_LOADED") {
        seat.loaded = std::clamp(said["percent"].toInt(), 0, 100);
        if (other.guest) other.guest->tell("GAME_PERCENT_LOADED", {{"percent", seat.loaded}});
    }
    if (name == "PLAYER_CANCEL" && !begun_) return left(side);
    if (name == "GAME_PLAYER_READY" && !begun_) {
        seat.ready = true;
        // The computer needs no loading, so against it one ready player is enough.
        if (!other.person() || other.ready) {
            begun_ = true;
            tell(fight_.begin());
        }
        return;
    }
    // The fight was left open after the catch for this command. The name is set before finish(),
    // whose saving then includes it.
    if (name == "GAME_NAME_TAMLING" && caught_) {
        if (Value* player = playerOf(seat.pid)) nameCaught(*player, caught_, said["name"].toText());
        return finish();
    }
    // Links a command to its choice and to the argument that holds the id. "-" stands where a
    // choice needs none.
    struct Row {
        const char* name;
        Choice::Kind kind;
        Value::Key id;
    };
    static constexpr Row rows[] = {{"GAME_USE_ABILITY", Choice::UseMove, "ability_id"},
                                   {"GAME_USE_ITEM", Choice::UseThing, "item_id"},
                                   {"GAME_PLAYER_SWITCH_TAMLING", Choice::Switch, "player_tamling_id"},
                                   {"GAME_CAPTURE_TAMLING", Choice::Catch, "-"},
                                   {"GAME_CAPTURE_TAMLING_PURCHASED", Choice::CatchForSure, "-"},
                                   {"GAME_FLEE", Choice::Flee, "-"}};
    for (const Row& row : rows)
        if (name == row.name && begun_ && fight_.turn() == side)
            return choose(side, {row.kind, said[row.id].toInt()});
}

void Match::choose(int side, const Choice& choice) {
    Value* player = playerOf(seats_[size_t(side)].pid);
    // With a visible clock there is no attempt to flee: it counts as giving up.
    if (choice.kind == Choice::Flee && occasion_.timed()) return tell(fight_.giveUp(side));
    bool paid = choice.kind != Choice::CatchForSure;
    // The bought capture is spent and saved before the fight hears of the choice. If saving fails,
    // keep() has already ended the match. If there was none to spend, paid stays false, and the
    // choice is treated as refused.
    if (!paid && player && !keep([&] { paid = spendCapture(*player); })) return;
    const Events events = paid ? fight_.choose(side, choice) : Events();
    if (events.empty()) {
        // The game has shown the exit already, and waits for its next turn.
        if (choice.kind == Choice::Switch) tell(Event{Event::Enters, side, 0, fight_.side(side).now().id});
        return tellTurn(side);
    }
    // The old clock must stop before the events are told, because they may start the next turn and
    // with it a new clock.
    cancel(clock_);
    clock_ = 0;
    tell(events);
}

// ---- messages to the players --------------------------------------------------------------------

void Match::tell(const std::string& name, std::vector<Value::Member> arguments) {
    for (const Seat& seat : seats_)
        if (seat.guest) seat.guest->tell(name, arguments);
}

void Match::tellPlayers(int side) {
    Value config = occasion_.config;
    const Value& numbers = fight::numbers().all["config"];
    for (const auto& [name, hash, value] : numbers.members()) config.set(name, value);
    const Kind kind = occasion_.kind;
    if (kind == Kind::Arena || kind == Kind::Duel) config.set("battle_arena", true);
    if (kind == Kind::Duel) config.set("duel", true);
    // Tells the game that the opponent in an arena or duel is played by the computer.
    if (occasion_.timed() && !seats_[1].person()) config.set("fake_npc", true);
    if (kind == Kind::Tutorial) config.set("tutorial", 1);
    if (kind == Kind::Boss || kind == Kind::Zad || kind == Kind::Person) config.set("boss", true);
    if (!occasion_.boss.empty()) config.set("boss_element", occasion_.boss).set("boss_id", occasion_.boss);

    std::vector<Value::Member> message{{"config", config}};
    for (int i : {0, 1}) {
        const Seat& seat = seats_[size_t(i)];
        const Side& team = fight_.side(i);
        Value player = seat.player, tamlings = Value::list(), things = Value::list();
        for (const Fighter& fighter : team.team) {
            int order = int(tamlings.size());
            // Orders must not collide. If the boss comes second among three, the foes get 1, 0 and
            // 3; the gap at 2 does not matter, as the boss alone has 0.
            if (kind == Kind::Boss && i != side) order = fighter.boss ? 0 : order + 1;  // it leads the others
            Value tamling = describe(fighter, seat.pid, order);
            // Beside a boss all others are drawn small. The game does that by itself for its own player's
            // Tamlings.
            if (kind == Kind::Boss && !fighter.boss && i != side)
                tamling.set("sprite_back", tamling["sprite_house"]);
            tamlings.add(tamling);
        }
        for (const Thing& thing : team.things) {
            if (thing.escape && !fight_.wild()) continue;  // an item for escapes works only in wild fights
            Value told = thing.told;
            if (thing.looks) told.set("ability", thing.looks->told);  // so that its effect is loaded
            things.add(told);
        }
        player.set("pid", seat.pid).set("npc", !seat.person()).set("tamlings", tamlings);
        // Each player sees only their own things; the other side's list is sent empty.
        player.set("inventory", i == side ? things : Value::list());
        message.push_back({i == 0 ? "player1" : "player2", player});
    }
    seats_[size_t(side)].guest->tell("GAME_PLAYERS", message);
}

void Match::tell(const Events& events) {
    // An event can end the match and drop the last reference to it. This one keeps it alive until
    // the loop is through.
    const Ref<Match> keep(this);
    for (const Event& event : events) tell(event);
}

void Match::tell(const Event& event) {
    if (closed_) return;
    const std::array<int, 2> pids{seats_[0].pid, seats_[1].pid};
    const int pid = pids[size_t(event.side)];
    // Adds up when the effects shown so far will have ended. At time 100, with scenes until 103
    // and an event of 2 seconds, that is 105; had they ended at 90, it would be 102.
    scenes_ = std::max(scenes_, gameTime()) + duration(event);
    switch (event.kind) {
        case Event::Enters:
            return tell("GAME_ENTER_TAMLING", {{"pid", pid}, {"player_tamling_id", event.id}});
        case Event::Leaves:
            return tell("GAME_EXIT_TAMLING", {{"pid", pid}});
        case Event::TurnStarts:
            // Without a visible clock the computer plays its turn inside this call, so anything
            // after this event in the same list would be told only after that turn.
            return startTurn(event.side);
        case Event::TurnEnds:
            return tell("GAME_TURN_ENDED", {{"pid", pid}});
        case Event::TurnPasses:
            return tell("GAME_TURN_EXPIRED", {{"pid", pid}});
        case Event::Acts: {
            Value details = Value::list();
            for (const Hit& hit : event.hits) details.add(describe(hit, event.side, pids, event.with));
            std::vector<Value::Member> result{{"pid", pid}, {"type", event.thing ? "item" : "ability"}};
            if (event.thing) result.push_back({"item", event.thing->told});
            result.push_back({"details", details});
            return tell("ACTION_RESULT", result);
        }
        case Event::Hurts:
            return tell("DAMAGE_RESULT", {{"from_pid", pid}, {"target_pid", pid}, {"hp", event.health}});
        case Event::Passes:
            return tell("GAME_STATUS_EFFECT_EXPIRATION",
                        {{"pid", pid}, {"status_effects", statuses(event.passed)}});
        case Event::Changed: {
            Value players = Value::list();
            for (size_t i : {0, 1}) players.add(state(event.both[i], pids[i]));
            return tell("GAME_TAMLING_STATE", {{"players", players}});
        }
        case Event::Falls:
            return tell("TAMLING_DIED", {{"pid", pid}, {"player_tamling_id", event.id}});
        case Event::Caught:
            // The catch is saved at once, before the game hears of it. event.side is the catcher,
            // so the caught Tamling stands on the other side.
            if (Value* player = playerOf(pid);
                player && !keep([&] { caught_ = keepCaught(*player, fight_.side(1 - event.side).now()); }))
                return;
            return tell("TAMLING_CAPTURED");
        case Event::NotCaught:
            return tell("TAMLING_NOT_CAPTURED");
        case Event::Fled:
            return finish("GAME_FLEE", {{"success", true}});
        case Event::NotFled:
            return tell("GAME_FLEE", {{"success", false}});
        case Event::Over:
            // After a catch the match stays open until the player has named the Tamling or left.
            if (!caught_) finish();
            return;
    }
}

// ---- turns --------------------------------------------------------------------------------------

void Match::startTurn(int side) {
    if (closed_) return;
    // A visible clock starts when the effects before it have ended.
    const double wait = occasion_.timed() ? std::max(0.0, scenes_ - gameTime()) : 0;
    // Comes back to this method when the scenes are over. If they last 4 more seconds, the turn is
    // announced 4 seconds from now, with its full time.
    if (wait > 0) return next(wait, [this, side] { startTurn(side); });
    // Some scenes last longer than duration() says. They must not take time from the player.
    constexpr int spare = 5;
    const int seconds = numbers().secondsPerTurn + (occasion_.timed() ? spare : 0);
    // Kept so that tellTurn() can work out the remaining time whenever the turn is announced
    // again.
    turnEnds_ = gameTime() + seconds;
    tellTurn(side);
    const Seat& seat = seats_[size_t(side)];
    if (!seat.person()) {
        if (!occasion_.timed()) return play();
        return next(dice().real(1, 3), [this] { play(); });
    }
    // Without a visible clock the opponent waits, however long the player is away.
    if (occasion_.timed()) next(seconds + 1, [this] { tell(fight_.expire()); });
}
// Again after a refused choice, which gives no more time.
void Match::tellTurn(int side) {
    // Rounded to whole seconds and never below 0: with 12.4 seconds left the game is told 12.
    const int left = std::max(0, int(std::lround(turnEnds_ - gameTime())));
    std::vector<Value::Member> start{{"pid", seats_[size_t(side)].pid}, {"seconds", left}};
    if (fight_.wild() && side == 0) start.push_back({"capture_chance", fight_.chanceToCatch(side)});
    tell("GAME_TURN_START", start);
}
// Sets the only timer: the fight never waits for two things.
void Match::next(double seconds, Fn<void()> step) {
    cancel(clock_);
    clock_ = after(this, seconds, [this, step = std::move(step)] {
        // Cleared before the step, not after it: the step may set the next clock, whose number
        // would otherwise be lost and could no longer be cancelled.
        clock_ = 0;
        step();
    });
}

void Match::play() {
    const int side = fight_.turn();
    if (side < 0) return;
    const Choice choice = fight::play(fight_, side, mannerOf(seats_[size_t(side)].manner), fight_.luck());
    Events events = fight_.choose(side, choice);
    // If the rules refuse the computer's choice the turn expires instead, so the fight cannot
    // stand still.
    if (events.empty()) events = fight_.expire();
    tell(events);
}

// ---- the end ------------------------------------------------------------------------------------

bool Match::keep(const Fn<void()>& change) {
    // Copies all players, makes the change and saves. If saving fails, the copy is put back and
    // the match is killed, so memory does not run ahead of the disk. Callers must stop when this
    // returns false. Only players are restored, not fields of the match such as caught_.
    const auto before = players();
    change();
    if (savePlayers()) return true;
    players() = before;
    kill("This fight does not count: the server cannot keep its result. Its disk may be full.");
    return false;
}
void Match::finish(const std::string& news, std::vector<Value::Member> arguments) {
    std::array<Value, 2> messages;
    // Both sides are settled within one change, so either both results are kept or neither. The
    // messages are collected here and sent only after saving has worked.
    const bool kept = keep([&] {
        for (int side : {0, 1}) {
            const Seat& seat = seats_[size_t(side)];
            Value* const player = seat.person() ? playerOf(seat.pid) : nullptr;
            if (!player) continue;
            Value& all = messages[size_t(side)];
            all = settle(*player, occasion_, fight_, side);
            if (!seat.guest) continue;  // has left: the next command tells the news
            for (const Value& one : takeNews(*player)) all.add(one);
        }
    });
    if (!kept) return;
    tell(news, std::move(arguments));
    // No winner is told as 0 instead of a pid.
    const int winner = fight_.winner() < 0 ? 0 : seats_[size_t(fight_.winner())].pid;
    for (int side : {0, 1})
        if (FightGuest* guest = seats_[size_t(side)].guest)
            guest->tell("GAME_RESULT", {{"winner_pid", winner}, {"messages", messages[size_t(side)]}});
    close();
}
void Match::kill(const std::string& why) {
    if (closed_) return;
    // Closing removes the match from the map, which may hold the last reference.
    const Ref<Match> keep(this);
    tell("KILL", {{"message", why}});
    close();
}
void Match::close() {
    // The loop below still reads names_ while it erases the references that may be the last to
    // this match.
    const Ref<Match> keep(this);
    closed_ = true;
    cancel(clock_);
    clock_ = 0;
    for (const std::string& name : names_) matches().erase(name);
}

}  // namespace sandbox
