// What the game learns at its start, and later asks for anew.
#include <algorithm>
#include "sandbox/commands.h"
#include "sandbox/world.h"

namespace sandbox::start {

static Value config(const Call&) { return Value::list({message("GAME_CONFIG", gameData("config"))}); }

static Value initial(const Call& call) {
    Value& player = call.player();
    if (const int64_t days = since(player, "login") / 86'400; player["times"].has("login") && days > 0)
        player.set("away", std::max(player["away"].toInt(), int(days)));  // what is not fetched yet waits on
    stamp(player, "login");
    Value all = Value::list();
    for (const Value& news : initialInfo(player).items())
        all.add(news.at(0).text() == "FRIENDS" ? message("FRIENDS", friendsOf(player)) : news);
    return all.add(mapMessage(player, player["zone"].toInt())).add(message("RESULT", Value::object()));
}
static Value only(const Call& call, const char* type) {
    for (const Value& news : initialInfo(call.player()).items())
        if (news.at(0).text() == type) return answer({}, news);
    return answer();
}

static Value credits(const Call& call) { return answer({{"credits", call.player()["credits"]}}); }

static const Commands commands{{"/api/config", config},
                               {"/player_flash/credits", credits},
                               {"/player_flash/initial_info", initial},
                               {"/player_flash/info/", [](const Call& c) { return only(c, "PLAYER"); }},
                               {"/player_flash/team", [](const Call& c) { return only(c, "PLAYER_TEAM"); }},
                               {"/player_flash/teleport", [](const Call& c) { return only(c, "TELEPORT"); }},
                               {"/quests/main", [](const Call& c) { return only(c, "PLAYER_QUEST_LINE"); }}};

}  // namespace sandbox::start
