// Duels between friends: the challenges, and the match server that brings both players together.
#include <algorithm>
#include <map>
#include "sandbox/commands.h"
#include "sandbox/lines/arena.h"
#include "sandbox/lines/fights.h"
#include "sandbox/lines/seeker.h"
#include "sandbox/world.h"

namespace sandbox {

namespace {

constexpr double patience = 90;  // seconds; a friend's game asks for challenges every 30

// An open challenge. It stays in the map after its time has run out, until it is replaced or
// erased, so its presence alone does not mean that it still counts.
struct Challenge {
    int to = 0, number = 0;
    double until = 0;
    // Set once the rival has been sent the request, so that later checks do not show it again.
    bool told = false;
};
std::map<int, Challenge> challenges;  // by the pid of the challenger
// Numbers start at 1, so 0 can stand for a player without a challenge.
int challengeOf(int pid) {
    const auto found = challenges.find(pid);
    return found == challenges.end() ? 0 : found->second.number;
}

// Checks rival and time as well, since a challenger may have turned to somebody else or waited too
// long.
bool waits(int from, int to) {
    const auto found = challenges.find(from);
    return found != challenges.end() && found->second.to == to && found->second.until > gameTime();
}
// Both players must arrive at the same key whoever asks: 7 and 3 give "3 and 7", and so do 3 and
// 7.
std::string placeOf(int a, int b) {
    return std::to_string(std::min(a, b)) + " and " + std::to_string(std::max(a, b));
}

// The friends of data/world/neighbours.json, who decide for themselves.
const auto& neighbours() { return gameData("world/neighbours")["friends"].items(); }
const Value& neighbour(int pid) {
    static const Value nobody;
    for (const Value& person : neighbours())
        if (person["pid"].toInt() == pid) return person;
    return nobody;
}

struct Duellist final : Seeker {
    using Seeker::Seeker;
    void find(const Value& player, const Value& command) override {
        if (command["pid"].toInt() != pid()) return stop("DECLINED");  // the session is another player's
        challenge_ = challengeOf(pid());
        const int rival = command["friend_pid"].toInt();
        if (const Ref<Seeker> other = wait(placeOf(pid(), rival))) {
            // Names come in the order of the arguments: the first belongs to the one who was
            // waiting, the second to the one who has just arrived. Swapped, neither could join,
            // because a seat also checks the pid.
            const Match::Names names = duel(*playerOf(other->pid()), player);
            other->meet(names[0]);
            return meet(names[1]);
        }
        if (const Value& person = neighbour(rival); !person.isNull()) return ask(person);
        after(this, patience, [this] {
            if (Seeker::waits()) stop("TIMEOUT");
        });
    }
    void noSession() override { stop("DECLINED"); }
    void left() override {
        // Keeps a newer challenge by the same player.
        if (challengeOf(pid()) == challenge_) challenges.erase(pid());
        Seeker::left();
    }
    void ask(const Value& person) {
        const std::string mind = person["duel"].toText();
        // "accepts" comes every time, "sometimes" in about half of the cases, and any other text,
        // or none, declines.
        const bool comes = mind == "accepts" || (mind == "sometimes" && dice().whole(0, 1));
        after(this, dice().real(2, 4), [this, comes, person] {
            const Value* player = playerOf(pid());
            if (!player || !Seeker::waits()) return;
            if (!comes) return stop("DECLINED");
            meet(duelWithNeighbour(*player, person));
        });
    }
    // Remembered in find() and compared in left(). If this line belongs to challenge 4 and the
    // player has since made challenge 5, the numbers differ and 5 stays. A player who has made
    // none has 0, and erasing then changes nothing.
    int challenge_ = 0;  // number of the challenge
};

// ---- commands -----------------------------------------------------------------------------------

Value request(const Call& call) {
    const Value& player = call.player();
    const int me = player["pid"].toInt(), rival = call.number(0);
    if (const Value& person = neighbour(rival); !person.isNull()) {
        if (!person["online"].toBool())
            throw Refusal{person["first_name"].toText() + " is not here right now."};
    } else {
        if (!playerOf(rival) || rival == me) throw Refusal{"Nobody knows this player."};
        static int last = 0;
        // Each player has one challenge at most: a new one replaces the old, with a fresh number,
        // a full waiting time and told back at false.
        challenges[me] = {rival, ++last, gameTime() + patience};
    }
    return answer({{"host", address("duel")}});
}

Value respond(const Call& call) {
    const int me = call.player()["pid"].toInt(), rival = call.number(0);
    const bool open = waits(rival, me);
    if (call.word(1) == "yes") {
        // Only a yes needs an open challenge. A yes leaves it in the map; it goes when the
        // challenger's line ends.
        if (!open) throw Refusal{"Your friend is no longer waiting."};
        return answer({{"host", address("duel")}});
    }
    if (open) challenges.erase(rival);
    // Done even if the challenge has expired, so that a rival still at the meeting place hears the
    // answer instead of waiting on.
    if (const Ref<Seeker> other = Seeker::at(placeOf(me, rival), rival)) other->stop("DECLINED");
    return answer();
}

Value withdraw(const Call& call) {
    const int me = call.player()["pid"].toInt(), rival = call.number(0);
    if (waits(me, rival)) challenges.erase(me);
    // The rival may have accepted and be waiting at the meeting place already. That line is ended
    // too.
    if (const Ref<Seeker> other = Seeker::at(placeOf(me, rival), rival)) other->stop("TIMEOUT");
    return answer();
}

// Returns who is online, other players included, and whether somebody has challenged this player. Sometimes
// also a friend for the friends' bar.
Value check(const Call& call) {
    const int me = call.player()["pid"].toInt();
    Value online = Value::list(), here = Value::list();
    for (const Value& person : friendsOf(call.player()).items())
        if (person["online"].toBool()) {
            online.add(person["pid"]);
            here.add(person);
        }
    std::vector<Value::Member> result{{"online", online}};
    // Without the check for size an empty list would ask for a number between 0 and -1.
    if (call.word(0) == "1" && here.size())
        result.push_back({"random", here.at(size_t(dice().whole(0, int(here.size()) - 1)))});
    Value said = answer(result);
    // One request per check at most. With two challengers, the second stays untold and is found by
    // the next check, provided that its time has not run out by then.
    for (auto& [from, challenge] : challenges)
        if (const Value* rival = playerOf(from); rival && !challenge.told && waits(from, me)) {
            challenge.told = true;
            return said.add(message("DUEL_REQUEST", Value().set("friend", cardOf(*rival))));
        }
    return said;
}

const LineServer duelServer("duel", [](int fd) -> Ref<Guest> { return make<Duellist>("duel", fd); });
const Commands duelCommands{{"/duel/request/", request},
                            {"/duel/respond/", respond},
                            {"/duel/cancel/", withdraw},
                            {"/duel/check_duel", check}};

}  // namespace
}  // namespace sandbox
