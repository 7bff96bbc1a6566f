#include "contest.h"
#include "core/remote/CommandHandler.h"

namespace {

struct Duellist : Contest {
    using Contest::Contest;
    void challenge(int pid, const char* name) {
        TamlingsDuelEvent duel;
        duel.opponent = make<TamlingsFriend>(Value().set("pid", pid).set("name", name));
        stage.emit(TamlingsDuelEvent::SEND_REQUEST, duel);
    }
};

// Somebody else's game, as far as the servers see it.
struct Other : Object {
    Sandbox& box;
    const std::string session = box.enter("advanced", "anna");
    const int pid = box.player()["pid"].toInt();
    Ref<core::CommandHandler> server;
    std::string heard;
    explicit Other(Sandbox& box) : box(box) {}
    Value ask(const std::string& path) { return box.ask(path + "?PHPSESSID=" + session); }
    void seek(int rival) {
        server = make<core::CommandHandler>("127.0.0.1", box.lines["duel"]);
        server->opened.add(this, [this, rival] {
            server->send("FIND",
                         {{"session", session}, {"pid", pid}, {"friend_pid", rival}, {"game", "brindle"}});
        });
        server->commandReceived.add(this, [this](const Value& c) { heard = c["command"].toText(); });
        server->tryConnect();
    }
};

}  // namespace

TEST_CASE("duel: a friend comes, the fight, and another one") {
    Sandbox box;
    Duellist d(box);
    d.challenge(201, "Maren Holt");
    d.until([&] { return d.shows("Requesting Duel..."); });
    CHECK(G::duelRequesting);
    d.run(1);
    d.shot("duel-waiting");
    d.fight("Rematch");
    CHECK(d.until([&] { return d.shows("Requesting Duel..."); }));
    d.click("Cancel");
    CHECK(d.until([&] { return !core::PopupWindowManager::isOnScreen(); }));
    CHECK_FALSE(G::duelRequesting);
    d.run(9);
    CHECK_FALSE(d.fighting());
}

TEST_CASE("duel: who does not come says so") {
    Sandbox box;
    Duellist d(box);
    const std::pair<int, const char*> friends[] = {{202, "Duel Request Declined."},
                                                   {203, "Zoë is not here now."}};
    for (const auto& [pid, words] : friends) {
        d.challenge(pid, "Somebody");
        CHECK(d.until([&] { return d.shows(words); }));
        CHECK(d.shows("Please try again later."));
        d.shot("duel-failed");
        d.click("Cancel");
        CHECK(d.until([&] { return !core::PopupWindowManager::isOnScreen(); }));
    }
}

TEST_CASE("duel: another player challenges") {
    Sandbox box;
    Duellist d(box);
    const auto other = make<Other>(box);
    const int me = G::player->pid;
    const auto challenged = [&] {
        other->ask("/duel/request/" + std::to_string(me));
        other->seek(me);
        d.until(
            [&] {
                G::lastActivity = wallTime();  // the player is at the screen
                return d.shows("Accept");
            },
            60);
        CHECK(G::duelAccepting);
    };
    challenged();
    d.run(1);
    d.shot("duel-challenge");
    d.click("Decline");
    CHECK(d.until([&] { return other->heard == "DECLINED"; }));
    CHECK(d.until([&] { return !core::PopupWindowManager::isOnScreen(); }));
    CHECK_FALSE(G::duelAccepting);

    challenged();
    d.click("Accept");
    CHECK(d.until([&] { return other->heard == "MATCH_FOUND"; }));
    CHECK(d.until([&] { return d.fighting(); }));
}
