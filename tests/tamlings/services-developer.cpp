/*
 * Types lines into the game's console and looks for a piece of text in what it prints. Developer
 * starts a new game and opens the console with F12, and its enter() returns the output of a single
 * line. The player first has no staff rights and then gets them, after which a table of commands
 * runs on the same game. The settings these commands leave behind are checked at the end, so the
 * order of the rows matters.
 */
#include "core/console/Console.h"
#include "core/display/StageProxy.h"
#include "start.h"
#include "tamlings/ui/ask.h"

namespace {

struct Developer : Start {
    explicit Developer(Sandbox& box) : Start(box) {
        click("New Game");
        playing();
        run(1);
        key(Key::F12);
    }
    // Old output is cleared first so that it cannot match, and the pending jobs are awaited
    // because commands such as wc print only after an answer.
    std::string enter(const std::string& line) {
        for (auto& b : core::Console::htmlBuffers) b.clear();
        type(line);
        key(Key::Enter);
        until([] { return pendingJobs() == 0; });
        run(0.1);
        std::string all;
        for (const std::string& l : core::Console::htmlBuffers[0]) all += l + "\n";
        return all;
    }
};

}  // namespace

TEST_CASE("services: the staff has commands of its own") {
    Sandbox box;
    Developer d(box);
    CHECK(d.enter("info").find("Stage.stageWidth/stageHeight: 1136x640") != std::string::npos);
    CHECK(d.enter("whoami").find("PID/UID") == std::string::npos);
    CHECK_FALSE(G::isQuillfen);

    // initDevFeatures() compares the player, whose pid is 1001, with this list. The list is
    // static, so it is emptied again for the tests that follow.
    DevtoolsManager::developers = {5, 1001};
    TamlingsMain::instance()->devtools->initDevFeatures();
    DevtoolsManager::developers = {};
    CHECK(G::isQuillfen);
    CHECK(G::showConsole);

    struct Row {
        const char *line, *said;
    };
    // State carries over from row to row: the first "trans" enables and the second disables.
    for (const Row& r : {Row{"whoami", "PID/UID: 1001"},
                         Row{"whoami", "Account: {"},
                         Row{"setstage 1024x600", "Setting fixed stage size: 1024x600"},
                         Row{"setstage 1024  600", "Setting fixed stage size: 1024x600"},
                         Row{"setstage wide", "setstage WIDTH HEIGHT"},
                         Row{"setvp 1 2", "viewport parameters: 1,2"},
                         Row{"setvp", "setvp PIXELS"},
                         Row{"setscale 1.5", "mainScale 1.5"},
                         Row{"setscale x", "setscale SCALE"},
                         Row{"wc /api/config", "GAME_CONFIG"},
                         Row{"wc evil.example", "wc /PATH"},
                         Row{"socket 127.0.0.1 1", "Error connecting with server"},
                         Row{"socket", "socket HOST PORT"},
                         Row{"trans", "Enabled simple"},
                         Row{"trans", "Disabled simple"},
                         Row{"ft", "to the max"},
                         Row{"fs", "connection: n/a"},
                         Row{"testps", "not supported"},
                         Row{"testgc", "testgc"},
                         Row{"purch", "Switching purchaser"},
                         Row{"gcrank", "player_rank"},
                         Row{"gcimp", "gamecenter"},
                         Row{"pntest", "not supported"},
                         Row{"fbme", "fbme"},
                         Row{"resetfb", "Resetting"}}) {
        CAPTURE(r.line);
        const std::string said = d.enter(r.line);
        CAPTURE(said);
        CHECK(said.find(r.said) != std::string::npos);
    }
    // The bad lines "setstage wide" and "setscale x" came after good ones and must not have
    // changed the values.
    CHECK(core::StageProxy::width() == 1024);
    CHECK(core::StageProxy::scale() == 1.5);
    CHECK(G::condenseVerticalUI);
    CHECK(G::viewportContainerScale == 2);
    CHECK_FALSE(Services::instance()->store->useAltPurchaser);
    // Without its first letter the word is found in either case.
    CHECK(d.enter("whoami").find("assword") == std::string::npos);
    d.enter("setstage");
    CHECK(G::enableClassicStageBehavior);

    notice("Stuck");
    d.run(1);
    d.enter("forceCloseTopPopup");
    d.run(1);
    CHECK_FALSE(d.shows("Stuck"));
}
