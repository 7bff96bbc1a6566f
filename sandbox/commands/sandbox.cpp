// Commands for tests: how the sandbox is to behave from now on, and what it remembers. Only this machine
// reaches them, like all others.
#include "platform/data/json.h"
#include "sandbox/commands.h"
#include "sandbox/lines.h"
#include "sandbox/moods.h"

namespace sandbox {

static Value misbehave(const Call& call) {
    const Value how = platform::parseJson(call.form["mood"].text()).value;
    Mood mood;
    how.read("refuse", mood.refuse);
    how.read("drop", mood.drop);
    how.read("cut", mood.cut);
    how.read("delay", mood.delay);
    how.read("reply", mood.reply);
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
static Value remembered(const Call&) { return memory(); }

static const Commands commands{
    {"/sandbox/misbehave", misbehave}, {"/sandbox/behave", behave}, {"/sandbox/memory", remembered}};

}  // namespace sandbox
