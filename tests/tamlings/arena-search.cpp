/*
 * Drives the arena's search window against a local server and checks the texts it shows. The first
 * test steps through game time to pin down the second at which the search gives up, the next
 * collects the lines shown during a long wait, and the last lets a peer give its reason and then
 * end the talk. The server's behaviour is set up before the window opens, because the search
 * begins with a request to it.
 */
#include <set>
#include "peer.h"
#include "popup.h"
#include "tamlings/ui/battlearena/UIBattleArenaSearching.h"

TEST_CASE("arena search: messages of the server stay as long as asked, and extend the search") {
    struct Row {
        int at;  // seconds until the server sends this; 0: never
        const char* words;
        int stay;
        bool abort;
        int sorry;  // seconds until the search gives up
    };
    // Without a message the search gives up at 181 seconds. One sent at 179 with a stay of 10
    // lasts until about 189, so the end moves to 191. One that aborts at 28 ends the search at 29.
    for (const Row& r : {Row{0, "", 0, false, 181},
                         {179, "The arena is being swept.", 10, false, 191},
                         {28, "The arena is closed.", 0, true, 29}}) {  // a sign fades over the button
        CAPTURE(r.at);
        Play d;
        // A server that accepts the search, but never finds an opponent.
        const std::string host = "127.0.0.1:" + std::to_string(d.box.lines["echo"]);
        d.box.answer("/battle_arena/server/normal", json("[[\"RESULT\",true,{\"host\":\"" + host + "\"}]]"));
        const auto search = make<UIBattleArenaSearching>("normal");
        const double start = gameTime();
        // Counts from the start of the search, not from the last step, so the length of earlier
        // steps does not shift later ones.
        const auto until = [&](double second) { d.run(start + second - gameTime()); };
        d.open(search);
        if (r.at) {
            until(r.at + 0.1);
            search->showMessage(r.words, r.stay, r.abort);
            d.run(0.7);
            CHECK(d.shows(r.words));
        }
        const std::string words = r.at ? std::string(r.words) + "\n\n" : "";
        const std::string sorry =
            "Sorry!\n\nWe couldn't find a worthy competitor.\n\n" + words + "Please try again.";
        until(r.sorry - 0.3);
        CHECK_FALSE(d.shows(sorry));
        until(r.sorry + 0.3);
        CHECK(d.shows(sorry));
        d.run(1.5);
        d.shot("arena-sorry");
        d.click("Close");
        d.closed();
        CHECK_FALSE(d.shows("SEARCHING"));
    }
}

TEST_CASE("arena search: ten lines of text, none repeated before all have been shown") {
    Play d;
    // The delay outlasts the 70 seconds of the loop below, so no answer ends the search while its
    // lines are being collected.
    d.box.misbehave("/battle_arena/server/", {.delay = 1000});
    d.open(make<UIBattleArenaSearching>("normal"));
    std::set<std::string> seen;
    for (int i = 0; i < 10; ++i) {
        const char* const lines[] = {
            "Locating a formidable team...",      "Looking for a noble challenger...",
            "Finding a challenging foe...",       "Inspecting available teams...",
            "Examining potential adversaries...", "Interviewing qualified opponents...",
            "Summoning worthy competitors...",    "Today could be your lucky day...",
            "Are you ready for a great battle?",  "Calling fighters to the arena..."};
        for (const char* line : lines)
            if (d.shows(line)) seen.insert(line);
        // Each 7 seconds must add exactly one new line: the fourth round expects 4, and a repeated
        // line would leave the set at 3.
        CHECK(seen.size() == size_t(i + 1));
        d.run(7);
    }
}

TEST_CASE("arena search: a server that says why it hangs up is not a lost connection") {
    Play d;
    Peer server([](const Peer::Line& line) {
        line.read();
        line.write(R"({"command": "SERVER_MESSAGE", "message": "The arena is closed.", "abort": true})");
        line.write("\r\n");
    });
    const std::string host = "127.0.0.1:" + std::to_string(server.port);
    d.box.answer("/battle_arena/server/normal", json("[[\"RESULT\",true,{\"host\":\"" + host + "\"}]]"));
    d.open(make<UIBattleArenaSearching>("normal"));
    d.until([&] { return d.shows("The arena is closed."); });
    d.run(3);
    d.shot("arena-hung-up");
    // The peer's words stand inside the apology, just as when showMessage is called directly.
    CHECK(d.shows(
        "Sorry!\n\nWe couldn't find a worthy competitor.\n\nThe arena is closed.\n\nPlease try again."));
    CHECK_FALSE(d.shows("You have lost your connection."));
}
