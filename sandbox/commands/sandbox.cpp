// Commands for tests and for trying things by hand. Like all commands they are open only to the same user of
// the machine. They apply to the player of "PHPSESSID" or of "pid", or else to the latest one.
#include <cstdio>
#include "platform/base/clock.h"
#include "platform/data/json.h"
#include "platform/motion/timer.h"
#include "sandbox/commands.h"
#include "sandbox/lines.h"
#include "sandbox/moods.h"
#include "sandbox/world.h"

namespace sandbox::itself {

static Value misbehave(const Call& call) {
    const Value how = platform::parseJson(call.form["mood"].text()).value;
    Mood mood;
    how.read("refuse", mood.refuse);
    how.read("drop", mood.drop);
    how.read("cut", mood.cut);
    how.read("delay", mood.delay);
    how.read("reply", mood.reply);
    how.read("empty", mood.empty);
    how.read("twice", mood.twice);
    how.read("status", mood.status);
    how.read("times", mood.times);
    const std::string where = how["where"].toText();
    setMood(where, mood);
    lockLines(where, mood.refuse);
    return true;
}
static Value behave(const Call&) {
    forgetMoods();
    lockLines("", false);
    return true;
}

// Logs in without an account: ?PHPSESSID=any&as=advanced. A known session keeps its player.
static Value enter(const Call& call) {
    const std::string session = call.form["PHPSESSID"].toText("me");
    if (!playerOf(session)) {
        const Value& player = addPlayer(call.form["as"].toText("advanced"));
        openSession(session, player["pid"].toInt());
    }
    return answer({{"PHPSESSID", session}});
}
static Value& somebody(const Call& call) {
    Value* player = playerOf(call.form["PHPSESSID"].text());
    if (!player) player = playerOf(call.form["pid"].toInt());
    if (!player && !players().empty()) player = &players().rbegin()->second;
    if (!player) throw Refusal{"Nobody has ever been here."};
    return *player;
}
static Value look(const Call& call) {  // the present state, with quests and land as in messages
    Value player = somebody(call);
    refresh(player);
    return player.set("quest_line", questLine(player))
        .set("decorations", decorations(player, player["zone"].toInt()));
}
// Changes members of a player: ?data={"minor_currency": 5, "talents": ["heal"]}
static Value set(const Call& call) {
    Value& player = somebody(call);
    for (const auto& [name, hash, value] : platform::parseJson(call.form["data"].text()).value.members())
        player.set(name, value);
    return player;
}

static Value expire(const Call& call) {  // ends the player's session
    closeSessions(somebody(call)["pid"].toInt());
    return true;
}
static Value pass(const Call& call) {
    const double seconds = std::min(call.form["seconds"].toDouble(), 3e7);
    const int64_t then = platform::wallTime() + int64_t(seconds * 1000);
    for (double left = seconds; left > 0; left -= 1) {
        platform::moveClock(std::min(left, 1.0));
        platform::stepTimers();
    }
    platform::setWallTime(then);
    return true;
}
static Value dice(const Call& call) {
    platform::dice() = platform::Random(uint64_t(call.form["seed"].toLong()));
    return true;
}

static Value reports = Value::list();  // sent by the game about itself
static Value logger(const Call& call) {
    Value report = call.form;
    report.remove("PHPSESSID");
    reports.add(report);
    return Value::list();
}
static Value error(const Call& call) {  // goes into this program's log, too
    Value report = platform::parseJson(call.form["body"].text()).value;
    if (!report.isObject()) throw Refusal{"This is no report."};
    report.remove("access_token");
    reports.add(report);
    std::string line = platform::toJson(report).substr(0, 1000);
    for (char& c : line)
        if (c < ' ' || c > '~') c = '?';  // terminals obey some of the others
    std::fprintf(stderr, "The game reports an error: %s\n", line.c_str());
    return Value::list();
}

static const Commands commands{{"/sandbox/misbehave", misbehave},
                               {"/sandbox/behave", behave},
                               {"/sandbox/enter", enter},
                               {"/sandbox/player", look},
                               {"/sandbox/set", set},
                               {"/sandbox/expire", expire},
                               {"/sandbox/pass", pass},
                               {"/sandbox/dice", dice},
                               {"/sandbox/reports", [](const Call&) { return reports; }},
                               {"/api/logger", logger},
                               {"/api/errors", error}};

}  // namespace sandbox::itself
