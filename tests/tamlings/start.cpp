/*
 * Tests what happens between launching the game and playing it: the size of the stage, the
 * options, the messages of the server that arrive early, and the film and the invitation for new
 * players. Tests of the whole game start it beside a sandbox server, choose "New Game", and go on
 * once the world is shown. Others call the sizing or the options directly, or put a single screen
 * on a stage. Much of the state, such as addresses and accounts, is global, so the order of the
 * steps within a test matters.
 */
#include "start.h"
#include "core/data/GameGlobals.h"
#include "core/display/StageProxy.h"
#include "core/log.h"
#include "core/remote/WebCommandManager.h"
#include "platform/data/json.h"
#include "popup.h"
#include "tamlings/data/TamlingsNPC.h"
#include "tamlings/data/GameConfig.h"
#include "tamlings/main/stageSizing.h"
#include "tamlings/main/GameEnvironmentManager.h"
#include "tamlings/main/TamlingsIntroVideo.h"
#include "tamlings/ui/tutorial/UITutorialPlayScreenNew.h"
#include "tamlings/world/World.h"

using core::GameGlobals;

TEST_CASE("start: the stage fits every screen") {
    // A window, and the stage expected for it. In each row the width and height of the stage times
    // the scale give the window again: 1000 x 600 at 0.8 is 800 x 480.
    struct Row {
        float w, h;
        bool phone;
        float width, height, scale, viewportScale;
        bool condensed;
    };
    // On phones the viewport makes up for a scale below 1: 1 / 0.8 = 1.25. The small window that
    // is no phone keeps 1 in spite of its scale of 0.5. Among the phones, stages up to 600 high
    // are condensed and those from 650 on are not; the other windows never are.
    for (const Row& r : {Row{800, 480, true, 1000, 600, 0.8f, 1.25f, true},
                         {854, 480, true, 1067.5f, 600, 0.8f, 1.25f, true},
                         {960, 540, true, 960, 540, 1, 1, true},
                         {1024, 600, true, 1024, 600, 1, 1, true},
                         {1280, 800, true, 1280, 800, 1, 1, false},
                         {1920, 1080, true, 1280, 720, 1.5f, 1, false},
                         {1600, 900, true, 1066.667f, 600, 1.5f, 1, true},
                         {1920, 1200, true, 960, 600, 2, 1, true},
                         {2400, 1152, true, 1354.167f, 650, 1.772308f, 1, false},
                         {1136, 640, false, 1136, 640, 1, 1, false},
                         {480, 320, false, 960, 640, 0.5f, 1, false},
                         {1400, 500, false, 1792, 640, 0.78125f, 1, false},
                         {1920, 1080, false, 1280, 720, 1.5f, 1, false},
                         {3840, 2160, false, 1280, 720, 3, 1, false}}) {
        CAPTURE(r.w);
        CAPTURE(r.h);
        const StageSizing s = stageSizing(r.w, r.h, r.phone);
        // Compared approximately, because values like 1066.667 are rounded in the table.
        CHECK(s.width == doctest::Approx(r.width));
        CHECK(s.height == doctest::Approx(r.height));
        CHECK(s.scale == doctest::Approx(r.scale));
        CHECK(s.viewportScale == doctest::Approx(r.viewportScale));
        CHECK(s.condensed == r.condensed);
    }
}

TEST_CASE("start: the game follows the size of its window") {
    Sandbox box;
    struct Row {
        int w, h;
        bool phone;
        float scale;
    };
    // The narrower direction decides in a small window: 640 x 1000 is limited by its width, 640 /
    // 960, and 1400 x 500 by its height, 500 / 640.
    for (const Row& r : {Row{1136, 640, false, 1},
                         {480, 320, false, 0.5f},
                         {640, 1000, false, 640.f / 960},
                         {1400, 500, false, 500.f / 640},
                         {1920, 990, false, 1.25f},
                         {1920, 1010, false, 1.25f},
                         {1600, 900, true, 1.5f},
                         {3840, 2160, false, 3}}) {
        CAPTURE(r.w);
        // Starts at a size that no row has, so the values below can only come from the resizing.
        Start d(box, Value().set("test_stage_sizing", r.phone ? "1" : "0"), 1000, 620);
        d.until([&] { return d.shows("New Game"); });
        d.run(0.5);
        d.stage.resize(r.w, r.h);
        CHECK(core::StageProxy::scale() == doctest::Approx(r.scale));
        d.shot("chooser" + std::to_string(r.h) + (r.phone ? "-phone" : ""));
        // The panel of the chooser is two levels above the label of its button. It has to lie
        // completely inside the resized window.
        const Rect chooser = d.find("New Game")->parent()->parent()->stageBounds();
        CHECK((chooser.x >= 0 && chooser.right() <= float(r.w)));
        CHECK((chooser.y >= 0 && chooser.bottom() <= float(r.h)));
        d.click("New Game");
        REQUIRE(d.playing());
        // The accounts are global and outlast this game. They are cleared so that the next round
        // meets the chooser in the same state.
        G::accounts->resetAccounts();
    }
}

TEST_CASE("start: on a tiny phone the screens shrink, but the world keeps the phone's resolution") {
    Sandbox box;
    Start d(box, Value().set("test_stage_sizing", "1"), 800, 480);
    d.click("New Game");
    REQUIRE(d.playing());
    const auto& world = dynamic_cast<World&>(*d.find("world"));
    // The stage for this window is 1000 wide and shown at 0.8. The canvas of the world must have
    // the 800 real pixels, not 1000 that would be scaled down.
    CHECK(world.viewport->getCanvas()->width() == 800);
}

TEST_CASE("start: options, and the addresses that they lead to") {
    G globals;
    using E = GameEnvironmentManager;
    // Without any options the defaults apply. The addresses found now are kept for comparison with
    // those set later.
    E::initializeStateFromObject({});
    CHECK(G::game == "brindle");
    CHECK(G::completedTutorial);
    CHECK_FALSE(G::dev);
    const std::string content = GameGlobals::cdnURL, commands = GameGlobals::commandURL;
    for (const std::string& url : {content, commands}) CHECK(url.starts_with("https://"));
    // The game decides where the commands go. The flag moves the content to the same address for
    // "rk", but has no such effect for "chess".
    E::initGameGlobals("rk", false);
    CHECK(GameGlobals::cdnURL == content);
    CHECK(GameGlobals::commandURL != commands);
    E::initGameGlobals("chess", true);
    CHECK(GameGlobals::cdnURL == content);
    E::initGameGlobals("rk", true);
    CHECK(GameGlobals::cdnURL == GameGlobals::commandURL);

    // Options arrive as text or as real booleans. The text "0" has to count as false, although it
    // is not empty.
    E::initializeStateFromObject(
        parseJson(R"({"dev": "0", "is_quillfen": "1", "show_console": true, "game": "rk",
        "completed_tutorial": "0", "base_url": "https://a", "session": "s3cret"})")
            .value);
    CHECK((!G::dev && G::isQuillfen && G::showConsole && !G::completedTutorial));
    // A given base address replaces the one for commands in both games, while the content stays
    // where it was.
    for (const char* game : {"brindle", "rk"}) {
        E::initGameGlobals(game, false);
        CHECK(GameGlobals::commandURL == "https://a");
        CHECK(GameGlobals::cdnURL == content);
    }
    E::initializeTutorial();
    CHECK(G::tutorialGuardNPC->id == 128);
    CHECK(G::tutorialGuardNPC->name == "Jungle Guard");
}

TEST_CASE("start: errors are reported if the server wants it, and do not tell who is playing") {
    for (const bool wanted : {false, true}) {
        CAPTURE(wanted);
        Sandbox box;
        box.answer("/api/config",
                   Value::list({Value::list({"GAME_CONFIG", true, Value().set("enable_rollbar", wanted)})}));
        Start d(box);
        d.click("New Game");
        REQUIRE(d.playing());
        // Sends commands whose handlers fail, waits until all of them are answered, and then asks
        // the server which reports it has received.
        const auto fail = [&](int times) {
            for (int i = 0; i < times; ++i)
                core::WebCommandManager::sendCommand(&d.stage, "/training/name/7/Mira", {.onComplete = [] {
                    // Thrown while the answer is being handled. The game has to catch it and go
                    // on, since the later calls depend on that.
                    throw std::out_of_range("no such relic");
                }});
            d.until([] { return pendingJobs() == 0; });
            return box.ask("/sandbox/reports");
        };
        const Value reports = fail(1);
        CHECK(reports.size() == (wanted ? 1 : 0));
        CHECK(fail(5).size() == (wanted ? 5 : 0));
        if (!wanted) continue;
        // The whole text is compared, so that an additional field would be noticed too. The
        // command was "/training/name/7/Mira", but the report names only "/training/name", and the
        // person is empty.
        CHECK(toJson(reports.at(0)) ==
              R"({"environment":"production","person":{},"custom":{"qf":0,"game":"brindle",)"
              R"("swfRevMain":"?rev=1","swfRevWorld":"?rev=1","swfRevAbilities":")" +
                  G::swfRevisionAbilities +
                  R"(","completedTutorial":1,"fps":1},"error":"no such relic","place":"/training/name"})");
    }
}

TEST_CASE("start: reports a newer version") {
    Sandbox box;
    // The name of the setting decides whether the update is recommended or required; the version
    // is high enough for either.
    const auto config = [&](const char* wanted) {
        box.answer("/api/config",
                   Value::list({Value::list({"GAME_CONFIG", true, Value().set(wanted, "99.0.0")})}));
    };
    {
        // The inner block ends the first game before the second one starts with the other setting.
        config("current_client_version_ios");
        Start d(box);
        d.until([&] { return d.shows("Update Recommended"); });
        d.click("Later");
        d.click("New Game");
        REQUIRE(d.playing());
        const int cap = G::config->tamlingLevelCap;  // the running game keeps its rules
        // The same kind of message that sets the rules at the start arrives during play, with a
        // cap of 1. It must not change the cap.
        core::WebCommandManager::processMessages(
            parseJson(R"([["GAME_CONFIG", true, {"tamling_level_cap": 1}]])").value);
        CHECK(G::config->tamlingLevelCap == cap);
    }
    config("force_client_version_ios");
    Start d(box);
    G::iTunesURL = "none";  // opens no browser
    d.until([&] { return d.shows("Update Required"); });
    // Pressing the button, even twice, must not remove the notice: a required update leaves no way
    // into the game.
    for (int i = 0; i < 2; ++i) d.click("Open App Store");
    d.run(1);
    d.shot("update");
    CHECK(d.shows("Update Required"));
}

TEST_CASE("start: early messages of the server wait for the world") {
    Sandbox box;
    Start d(box);
    // Stands for the world as the owner of the listeners, and collects what they hear in order.
    struct World : Object {
        std::string heard;
    };
    auto world = make<World>();
    for (const char* type : {"MAP", "PLAYER_QUEST_LINE", "TELEPORT"})
        core::WebCommandManager::listen(type, world.get(), [&, w = world.get()](auto& e) {
            // An exclamation mark is added if the world was already on the screen when the message
            // was heard.
            w->heard += e.type + e.data["n"].toText() + (d.shows("world") ? "! " : " ");
        });
    box.answer("/player_flash/initial_info",
               parseJson(R"([["TELEPORT", true, {"n": 1}], ["MAP", true, {"n": 2}],
        ["MAP", false, {"n": 3}], ["PLAYER", true, {"pid": 5}], ["PLAYER_TEAM", true,
        [{"player_tamling_id": 1, "tamling_id": 1, "name": "Admiral", "order": 0}]]])")
                   .value);
    d.click("New Game");
    REQUIRE(d.playing());
    // Each message is heard at once, in the server's order. When the world is there, the last one
    // of a type is repeated: MAP3 but not MAP2. The map now precedes the teleport, although the
    // server sent the teleport first.
    CHECK(world->heard == "TELEPORT1 MAP2 MAP3 MAP3! TELEPORT1! ");
}

TEST_CASE("start: invites a new player to begin") {
    Play p;
    for (const bool there : {true, false}) {
        // In the second round the pictures cannot be found. The player must not be stuck at a
        // screen that never appears, so it has to end without a click.
        if (!there) core::GameGlobals::cdnURL += "/nowhere";
        auto screen = p.stage.add(make<UITutorialPlayScreenNew>());
        bool begun = false;
        screen->signalOffScreen.add(screen.get(), [&] { begun = true; });
        if (there) {
            // The hand shows that the middle of the stage can be clicked. Clicking earlier could
            // miss the invitation.
            p.until([&] { return p.stage.under({568, 320})->hand; });
            p.move({568, 320});
            p.run(0.5);
            p.shot("invitation");
            CHECK_FALSE(begun);
            p.click(Point{568, 320});
        }
        p.until([&] { return begun; });
        screen->removeFromParent();
    }
}

TEST_CASE("start: the opening film ends exactly once") {
    const std::string list = "/game/assets/films/films.json", film = "/game/assets/films/intro.ivf";
    // Each row combines trouble at one path with an optional click. A delay of 2 seconds keeps the
    // loading going while the click comes after one second. A click in the middle of the picture
    // ends the film just like one at the bottom.
    const struct {
        const char* how;
        std::string where;  // path at which the server misbehaves
        sandbox::Mood mood;
        bool plays;   // it plays for a while
        Point click;  // {0, 0}: it ends by itself
    } table[] = {{"skipped while the player is loaded", list, {.delay = 2}, false, {568, 608}},
                 {"skipped while the film is loaded", film, {.delay = 2}, false, {568, 608}},
                 {"skipped", "", {}, true, {568, 608}},
                 {"paused", "", {}, true, {568, 320}},
                 {"no player", list, {.refuse = true}, false, {}},
                 {"no film", film, {.refuse = true}, false, {}},
                 {"a broken film", film, {.reply = "no film"}, false, {}}};
    for (const auto& row : table) {
        CAPTURE(row.how);
        Play p;
        if (!row.where.empty()) p.box.misbehave(row.where, row.mood);
        int ended = 0;
        addIntroVideo(p.stage, [&] { ++ended; });
        // The film counts as playing as soon as the pixel in the middle is no longer opaque black.
        const auto playing = [&] { return p.stage.screen().pixel(568, 320).argb != 0xff000000; };
        p.run(1);
        if (row.plays) p.until(playing);
        if (row.click.x > 0) {
            CHECK(playing() == row.plays);
            CHECK(ended == 0);
            p.click(row.click);
            CHECK(ended == 1);  // does not wait for the server
            // The second click hits a film that is already over, and must not report another end.
            p.click(row.click);
        }
        p.until([&] { return ended > 0; });
        // Long enough for the delayed answers to arrive after a click. A film that is loaded only
        // then must neither start nor end again.
        p.run(3);
        CHECK(ended == 1);
        CHECK_FALSE(p.shows("intro video"));
    }
}
