// What the game asks before the world appears.
#include "sandbox/commands.h"
#include "sandbox/world.h"

namespace sandbox {

static Value config(const Call&) { return Value::list({message("GAME_CONFIG", gameData("config"))}); }

static Value initial(const Call& call) {
    Value& player = call.player();
    Value all = initialInfo(player);
    return all.add(mapMessage(player, player["zone"].toInt())).add(message("RESULT", Value::object()));
}
static Value only(const Call& call, const char* type) {
    for (const Value& m : initialInfo(call.player()).items())
        if (m.at(0).text() == type) return answer({}, m);
    return answer();
}

static const Commands commands{{"/api/config", config},
                               {"/player_flash/initial_info", initial},
                               {"/player_flash/friends", [](const Call& c) { return only(c, "FRIENDS"); }},
                               {"/player_flash/info/", [](const Call& c) { return only(c, "PLAYER"); }},
                               {"/player_flash/team", [](const Call& c) { return only(c, "PLAYER_TEAM"); }},
                               {"/player_flash/teleport", [](const Call& c) { return only(c, "TELEPORT"); }},
                               {"/quests/main", [](const Call& c) { return only(c, "PLAYER_QUEST_LINE"); }}};

}  // namespace sandbox
