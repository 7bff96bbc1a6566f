/*
 * Plays one wild fight over a real line to the fight server and checks its first messages, its
 * last ones and the result. The client takes its place from the sandbox's answer, joins as soon as
 * the line opens, and from then on acts in hear alone, driven by the commands that arrive. The
 * test merely runs the driver until GAME_RESULT has been heard.
 */
#include "core/remote/CommandHandler.h"
#include "driver.h"
#include "sandbox.h"
#include "test.h"

namespace {

// A player at the fight server, as the game would be: hears everything, and answers each own turn.
struct Player : Object {
    Player(Sandbox& box, const std::string& path) : Player(box, box.ask(path).at(0).at(2)) {}
    Player(Sandbox& box, const Value& at) : place(at) {
        REQUIRE(place.has("game_id"));
        line = make<core::CommandHandler>("127.0.0.1", box.lines["fight"]);
        line->opened.add(this, [this] {
            line->send("JOIN", {{"game_id", place["game_id"]}, {"pid", place["pid"]}});
        });
        line->closed.add(this, [this] { heard += "closed "; });
        line->commandReceived.add(this, [this](const Value& command) { hear(command); });
        line->tryConnect();
    }
    // The command is stored before anything is answered, because turn may call useMove, which
    // reads the stored GAME_PLAYERS.
    void hear(const Value& command) {
        const std::string name = command["command"].toText();
        heard += name + " ";
        last[name] = command;
        const bool mine = command["pid"] == place["pid"];
        if (name == "GAME_PLAYERS") line->send("GAME_PLAYER_READY", {{"pid", place["pid"]}});
        if (name == "GAME_ENTER_TAMLING" && mine) now = command["player_tamling_id"].toInt();
        // An empty turn function is allowed and leaves the turn unanswered.
        if (name == "GAME_TURN_START" && mine && turn) turn();
    }
    // Searches just the team of player1, so it suits fights where this client has that seat. If
    // the present fighter is not found there, nothing is sent.
    void useMove(int slot) {
        for (const Value& t : last["GAME_PLAYERS"]["player1"]["tamlings"].items())
            if (t["player_tamling_id"].toInt() == now)
                line->send("GAME_USE_ABILITY", {{"ability_id", t["abilities"].at(slot)["ability_id"]}});
    }
    bool has(std::string_view what) const { return heard.find(what) != heard.npos; }

    Value place;
    Ref<core::CommandHandler> line;
    std::map<std::string, Value> last;
    std::string heard;
    int now = 0;
    Fn<void()> turn = [this] { useMove(0); };
};

}  // namespace

TEST_CASE("fight server: a wild fight from its first message to its result") {
    Driver d;
    Sandbox box;
    const std::string session = "?PHPSESSID=" + box.enter();
    const auto me = make<Player>(box, "/sandbox/fight" + session + "&zone=3");
    d.until([&] { return me->has("GAME_RESULT"); });
    CHECK(me->heard.starts_with("GAME_PLAYERS GAME_ENTER_TAMLING GAME_ENTER_TAMLING GAME_TURN_START "));
    CHECK(me->heard.ends_with("GAME_OVER GAME_RESULT "));
    const Value& result = me->last["GAME_RESULT"];
    CHECK(result["winner_pid"] == me->place["pid"]);  // level 14 against 6 at most
    CHECK(result["messages"].at(0).at(0) == Value("RESULT"));
    CHECK(result["messages"].at(0).at(2)["xp"].size() == 4);
}
