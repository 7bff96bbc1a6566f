/*
 * Tests duels between friends, from the request to the start of a fight or its refusal. Contest
 * plays the player's own game, while Other acts as a second player with a session of its own. A
 * challenge from Other is a web request followed by a FIND on a connection to the duel server.
 * Replies come back as commands, and the cases poll the last one.
 */
#include "contest.h"
#include "core/remote/CommandHandler.h"

namespace {

// The game of another player, as the servers see it.
struct Other : Object {
    // Members are initialised in the order of their declaration, and session and pid both use box,
    // so it has to stay first.
    Sandbox& box;
    const std::string session = box.enter("advanced", "anna");
    const int pid = box.player()["pid"].toInt();
    Ref<core::CommandHandler> server;
    std::string heard;
    explicit Other(Sandbox& box) : box(box) {}
    void challenge(int rival) {
        box.ask("/duel/request/" + std::to_string(rival) + "?PHPSESSID=" + session);
        server = make<core::CommandHandler>("127.0.0.1", box.lines["duel"]);
        // Both listeners are added before tryConnect(), so that no event is missed, and FIND waits
        // until the connection is open.
        server->opened.add(this, [this, rival] {
            server->send("FIND",
                         {{"session", session}, {"pid", pid}, {"friend_pid", rival}, {"game", "brindle"}});
        });
        server->commandReceived.add(this, [this](const Value& c) { heard = c["command"].toText(); });
        server->tryConnect();
    }
};

}  // namespace

TEST_CASE("duel: a friend accepts, and the fight begins") {
    Sandbox box;
    Contest d(box);
    d.challenge(201, "Maren Holt");
    d.until([&] { return d.shows("Requesting Duel..."); });
    d.run(1);
    d.shot("duel-waiting");
    d.fight();
    CHECK(d.until([&] { return d.free(); }));
    CHECK_FALSE(d.shows("Join a Battle Now!"));  // that button belongs to arenas
}

TEST_CASE("duel: a friend declines") {
    Sandbox box;
    Contest d(box);
    const std::pair<int, const char*> friends[] = {{202, "Duel Request Declined."},
                                                   {203, "Zoë is not here right now."}};
    for (const auto& [pid, words] : friends) {
        d.challenge(pid, "Somebody");
        CHECK(d.until([&] { return d.shows(words); }));
        CHECK(d.shows("Please try again later."));
        d.run(0.6);
        d.shot("duel-failed");
        d.click("Cancel");
        CHECK(d.closed());
    }
}

TEST_CASE("duel: a server that hangs up ends the waiting") {
    Sandbox box;
    Contest d(box);
    // Just the first connection is dropped, so the same challenge succeeds the second time.
    box.misbehave("duel", {.drop = true, .times = 1});
    d.challenge(201, "Maren Holt");
    CHECK(d.until([&] { return d.shows("You have lost your connection."); }));
    d.click("Cancel");
    CHECK(d.closed());
    d.challenge(201, "Maren Holt");
    CHECK(d.until([&] { return d.fighting(); }));
}

TEST_CASE("duel: a rematch is requested at once") {
    Sandbox box;
    Contest d(box);
    d.challenge(201, "Maren Holt");
    REQUIRE(d.until([&] { return d.fighting(); }));
    // The end of a fight is made up here, with friend 201 as the opponent, instead of playing one.
    FightEndEvent end;
    end.kind = FightEndEvent::Duel;
    end.rematch = true;
    end.opponent = make<TamlingsFriend>(Value().set("pid", 201).set("name", "Maren Holt"));
    d.stage.emit(FightEndEvent::FIGHT_COMPLETE, end);
    CHECK(d.until([&] { return d.shows("Requesting Duel..."); }));
    d.click("Cancel");
    CHECK(d.closed());
    // Friend 201 accepts challenges, so a request that outlived Cancel could begin a fight in this
    // time.
    d.run(9);
    CHECK_FALSE(d.fighting());
}

TEST_CASE("duel: another player sends a challenge") {
    Sandbox box;
    Contest d(box);
    const auto other = make<Other>(box);
    {
        const auto scene = d.world().hold(World::Notices);  // it would go on behind the fight
        other->challenge(G::player->pid);
        // While notices are held, 35 rounds must pass without a popup. The pointer alternates
        // between x 640 and 649, so that each round really moves it.
        for (int i = 0; i < 35; ++i) {
            d.move({640 + i % 2 * 9.f, 400});  // shows that the player is active
            d.run(1);
            d.until([] { return !pendingJobs(); });
        }
        CHECK_FALSE(core::PopupWindowManager::isOnScreen());
    }
    const auto challenged = [&] {
        other->challenge(G::player->pid);
        const auto asked = [&] {
            d.move({640, 400});  // shows that the player is active
            return d.shows("Accept");
        };
        REQUIRE(d.until(asked, 60));
    };
    challenged();
    d.run(1);
    d.shot("duel-challenge");
    d.click("Decline");
    CHECK(d.until([&] { return other->heard == "DECLINED"; }));
    CHECK(d.closed());
    other->server->close();
    // The value of next is set once, when the lambda is made: at a time of 100 the wait ends after
    // 101.
    d.until([next = gameTime() + 1] { return gameTime() > next; });

    challenged();
    d.click("Accept");
    CHECK(d.until([&] { return other->heard == "MATCH_FOUND"; }));
    CHECK(d.until([&] { return d.fighting(); }));
}

TEST_CASE("duel: two players who challenge each other fight at once") {
    Sandbox box;
    Contest d(box);
    const auto other = make<Other>(box);
    other->challenge(G::player->pid);
    // The other player must already be connected to the server; then the player's own challenge is
    // matched without anyone having to accept.
    REQUIRE(d.until([&] { return other->server->connected(); }));
    d.challenge(other->pid, "Anna");
    CHECK(d.until([&] { return other->heard == "MATCH_FOUND"; }));
    CHECK(d.until([&] { return d.fighting(); }));
}
