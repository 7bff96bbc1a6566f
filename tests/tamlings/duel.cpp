#include "contest.h"

namespace {

struct Duellist : Contest {
    using Contest::Contest;
    void challenge(int pid, const char* name) {
        TamlingsDuelEvent duel;
        duel.opponent = make<TamlingsFriend>(Value().set("pid", pid).set("name", name));
        stage.emit(TamlingsDuelEvent::SEND_REQUEST, duel);
    }
};

}  // namespace

TEST_CASE("duel: a friend comes, and the fight") {
    Sandbox box;
    Duellist d(box);
    d.challenge(201, "Maren Holt");
    d.until([&] { return d.shows("Requesting Duel..."); });
    CHECK(G::duelRequesting);
    d.run(1);
    d.shot("duel-waiting");
    d.fight();
    CHECK(d.until([&] { return d.free(); }));
    CHECK_FALSE(G::duelRequesting);
    CHECK_FALSE(d.shows("Join a Battle Now!"));  // that is for arenas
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
