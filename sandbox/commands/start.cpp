// What the game asks before the world appears.
#include "sandbox/commands.h"

namespace sandbox {

static Value config(const Call&) {
    static const Value told = readJson("sandbox/data/told.json");
    return Value::list({message("GAME_CONFIG", told["GAME_CONFIG"])});
}
static Value initial(const Call& call) {
    Value all = initialInfo(call.player());
    return all.add(message("RESULT", Value::object()));
}
static Value friends(const Call& call) {
    for (const Value& m : initialInfo(call.player()).items())
        if (m.at(0).text() == "FRIENDS") return answer({}, m);
    return answer();
}

static const Commands commands{
    {"/api/config", config}, {"/player_flash/initial_info", initial}, {"/player_flash/friends", friends}};

}  // namespace sandbox
