// A client for the line servers, like the game.
#pragma once
#include "core/remote/CommandHandler.h"
#include "driver.h"
#include "sandbox.h"
#include "test.h"

// Sends one command when its line opens, then records what comes: names in heard, in order, and
// the latest command of each name in last. Derived clients react in hear.
struct Guest : Object {
    Guest(int port, const std::string& first, std::vector<Value::Member> said) {
        line = make<core::CommandHandler>("127.0.0.1", port);
        // Copies first and said, since the line may open after the constructor's arguments are
        // gone.
        line->opened.add(this, [this, first, said] {
            line->send(first, said);
            there = true;
        });
        line->closed.add(this, [this] { heard += "closed "; });
        line->commandReceived.add(this, [this](const Value& command) {
            const std::string name = command["command"].toText();
            heard += name + " ";
            // Stored before hear is called, so that reactions can already read it.
            last[name] = command;
            hear(name, command);
        });
        line->tryConnect();
    }
    virtual void hear(const std::string&, const Value&) {}
    bool has(std::string_view what) const { return heard.find(what) != heard.npos; }

    Ref<core::CommandHandler> line;
    std::map<std::string, Value> last;
    std::string heard;
    bool there = false;
};

// Uses the first move in each of its turns, unless told otherwise.
struct Player final : Guest {
    // Takes the pid apart from the place, so a test can claim a seat that is not its own.
    Player(Sandbox& box, const Value& game, int pid)
        : Guest(box.lines["fight"], "JOIN", {{"game_id", game["game_id"]}, {"pid", pid}}), pid(pid) {}
    Player(Sandbox& box, const Value& place) : Player(box, place, place["pid"].toInt()) {
        REQUIRE(place.has("game_id"));
    }
    void hear(const std::string& name, const Value& command) override {
        const bool mine = command["pid"].toInt() == pid;
        if (name == "GAME_PLAYERS" && ready) line->send("GAME_PLAYER_READY", {{"pid", pid}});
        if (name == "GAME_ENTER_TAMLING" && mine) now = command["player_tamling_id"].toInt();
        if (name == "GAME_TURN_START" && mine) turn();
    }
    const Value& me() {
        const Value& players = last["GAME_PLAYERS"];
        return players["player1"]["pid"].toInt() == pid ? players["player1"] : players["player2"];
    }
    // Ranks by damage times accuracy: 40 at 0.5 gives 20 and loses to 25 at 0.9 with 22.5. Equal
    // moves keep the earlier slot, a missing max_charges counts as 99, and if nothing qualifies
    // the answer is slot 0.
    size_t strongest() {  // move of the present fighter that has a charge left
        size_t best = 0;
        double most = 0;
        for (const Value& t : me()["tamlings"].items())
            for (size_t i = 0; t["player_tamling_id"].toInt() == now && i < t["abilities"].size(); ++i) {
                const Value& move = t["abilities"].at(i);
                const double hits = move["base_dmg"].toDouble() * move["accuracy"].toDouble();
                if (hits <= most || used[{now, i}] >= move["max_charges"].toInt(99)) continue;
                most = hits;
                best = i;
            }
        return best;
    }
    void useMove(size_t slot) {
        // Counted by fighter and slot when sent, not when confirmed; strongest relies on this to
        // skip empty moves.
        ++used[{now, slot}];
        for (const Value& t : me()["tamlings"].items())
            if (t["player_tamling_id"].toInt() == now)
                line->send("GAME_USE_ABILITY", {{"ability_id", t["abilities"].at(slot)["ability_id"]}});
    }
    int pid, now = 0;
    std::map<std::pair<int, size_t>, int> used;  // charges
    // While false, GAME_PLAYERS goes unanswered, as if pictures were still loading.
    bool ready = true;
    Fn<void()> turn = [this] { useMove(0); };
};
