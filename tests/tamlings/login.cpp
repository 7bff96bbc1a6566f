#include "start.h"

TEST_CASE("login: a new game, and back to it after a restart") {
    Sandbox box;
    {
        Start d(box);
        d.until([&] { return d.shows("New Game"); });
        d.run(1);
        d.shot("chooser-empty");
        d.click("New Game");
        d.playing();
        d.until([&] { return bool(G::accounts->accounts[0]->avatar); });
        d.run(2);
        d.shot("playing");
    }
    Start d(box);
    d.run(1);
    d.shot("chooser-again");
    d.click("Robin Alder");
    d.playing();
}
