/*
 * Takes the game from its account chooser into play and back, clicking what a player would click.
 * A Sandbox stands for the server and lasts for a whole test, while a Start is one run of the game
 * on it, so a restart is written as another Start on the same box. Faults are set with misbehave,
 * which picks requests by their path, and are lifted with behave. Besides the screen, the checks
 * read the globals in G, above all the account list and the player.
 */
#include <filesystem>
#include <fstream>
#include "core/facebook/FacebookAuth.h"
#include "core/log.h"
#include "core/remote/WebCommandManager.h"
#include "core/sound/SoundManager.h"
#include "platform/data/json.h"
#include "services.h"
#include "start.h"
#include "tamlings/data/TamlingsSettings.h"

TEST_CASE("login: a new game, and its account after a restart") {
    Sandbox box;
    std::string password, logged;
    {
        Start d(box);
        const Log log;
        d.click("New Game");
        REQUIRE(d.playing());
        // The avatar arrives some time after play has begun. Waiting for it here lets the check
        // after the restart expect it in the stored account.
        d.until([] { return bool(G::accounts->activeAccount->avatar); });
        password = G::accounts->activeAccount->password;
        G::player->update(Value().set("level", 9));  // shown by the account chooser from now on
        d.shot("first-view");
        logged = log.text;
    }
    box.set(Value().set("game", "rk").set("zone", 200));  // the player has sailed to the other edition
    Start d(box);
    const Log log;
    CHECK(G::accounts->accounts.at(0)->avatar);
    CHECK(d.until([&] { return d.shows("Rank 9"); }));
    d.run(0.5);
    d.shot("chooser");
    d.click("Robin Alder");
    REQUIRE(d.playing());
    CHECK(G::game == "rk");
    CHECK(G::accounts->accounts.size() == 1);
    // These two lengths give the searches below their meaning: an empty string is found in any
    // text, and a very short one could turn up by chance.
    REQUIRE(password.size() > 8);
    REQUIRE(G::phpSessionID.size() > 8);
    logged += log.text;
    CHECK(logged.find("/auth/uid_password") != logged.npos);
    CHECK(logged.find(password) == logged.npos);
    CHECK(logged.find(G::phpSessionID) == logged.npos);
}

TEST_CASE("login: a player whose accounts cannot be read learns why, and can begin anew") {
    Sandbox box;
    REQUIRE(Store("accounts", Store::Secret).save());
    // Opening the stream this way empties the proper file saved before. The stream is a temporary
    // that closes at the end of its statement, so the rubbish is on disk before the game starts.
    std::ofstream(storeFolder() + "/accounts.secret", std::ios::binary) << "rubbish";
    Start d(box);
    CHECK(d.until([&] { return d.shows("Alert"); }));
    d.click("Okay");
    d.click("New Game");
    CHECK(d.playing());
}

TEST_CASE("login: after any failure the player can try again") {
    Sandbox box;
    {
        Start d(box);
        d.click("New Game");
        REQUIRE(d.playing());
    }
    // One request to spoil, the button that leads to it, and the button that the failure message
    // offers. A null again means that the player gets into the game in spite of the fault, without
    // pressing anything else.
    struct Row {
        const char *path, *press, *again;
    };
    const Row rows[] = {{"/auth/create_account", "New Game", "Okay"},
                        {"/auth/uid_password", "Robin Alder", "Okay"},
                        {"/player_flash/initial_info", "Robin Alder", "Try Again"},
                        {"/api/config", "Robin Alder", nullptr}};
    const std::string answers[] = {"<h1>Oops",
                                   "[]",
                                   R"([["RESULT", false, {"msg": "no"}]])",
                                   R"([["AUTH_CREATE_ACCOUNT", true, {"uid": 5}]])",
                                   R"([["AUTH_CREATE_ACCOUNT", true, {"uid": 5, "PHPSESSID": "x"}]])",
                                   R"([["AUTH_UID_PASSWORD", false, {"uid": 1001, "PHPSESSID": "x"}]])",
                                   R"([["AUTH_UID_PASSWORD", true, {"uid": 7, "PHPSESSID": "x"}]])",
                                   R"([["AUTH_ERROR", true, {"msg": "a < b"}]])"};
    // Two failures of the connection and the eight answers above make ten moods, which with four
    // paths gives forty runs of the game.
    std::vector<sandbox::Mood> moods{{.refuse = true}, {.drop = true}};
    for (const std::string& answer : answers) moods.push_back({.reply = answer});
    for (const Row& r : rows)
        for (const auto& mood : moods) {
            CAPTURE(r.path);
            CAPTURE(mood.reply);
            box.misbehave(r.path, mood);
            Start d(box);
            const size_t accounts = G::accounts->accounts.size();
            d.click(r.press);
            if (r.again) {
                d.until([&] { return d.shows(r.again); });
                CHECK(G::accounts->accounts.size() == accounts);
                box.behave();
                d.click(r.again);
                // "Okay" just closes the message, so the first button must be pressed again,
                // whereas "Try Again" goes on by itself. The std::string makes this a comparison
                // of text and not of two pointers.
                if (r.again == std::string("Okay")) d.click(r.press);
            }
            REQUIRE(d.playing());
            // A successful "New Game" adds a second account. Removing it lets the next run begin
            // with one account again; otherwise the list would grow with each mood of the first
            // row.
            if (G::accounts->accounts.size() > 1) G::accounts->deleteAccount(G::accounts->activeAccount);
            box.behave();
        }
}

TEST_CASE("login: one at a time") {
    Sandbox box;
    // Three seconds keep the first login unfinished during both later clicks, the one at once and
    // the one a second after it.
    box.misbehave("/auth/create_account", {.delay = 3});
    Start d(box);
    const char* const wait = "Still trying to load a previous account";
    d.click("New Game");
    d.click(Point{568, 390});  // the next row, at once: a slip, about which nobody is told
    d.run(1);
    CHECK_FALSE(d.shows(wait));
    d.click(Driver::middle(*d.find("New Game")));
    CHECK(d.until([&] { return d.shows(wait); }));
    d.click("Okay");
    REQUIRE(d.playing());
    CHECK(G::accounts->accounts.size() == 1);
}

TEST_CASE("login: an ended session leads back to the chooser, with a message") {
    Sandbox box;
    Start d(box);
    d.click("New Game");
    REQUIRE(d.playing());
    constexpr const char* ended = "Your session has ended. Please choose your account again.";
    // Pairs of an answer and the message expected for it. The second shows that the server's own
    // text appears without its tags and with its entity decoded; the others carry no text and lead
    // to the default one.
    const std::pair<const char*, const char*> answers[] = {
        {R"([["SESSION_EXPIRED", true, {}]])", ended},
        {R"([["SESSION_EXPIRED", true, {"msg": "You play on <b>another</b> device &amp; well."}]])",
         "You play on another device & well."},
        {R"([["RESULT", false, {"force_reload": true}]])", ended}};
    // Each round ends by logging in again, because the next one needs an open session to lose.
    for (const auto& [answer, why] : answers) {
        CAPTURE(answer);
        box.misbehave("/npc", {.reply = answer});
        core::WebCommandManager::sendCommand("/npc/talk/1");
        REQUIRE(d.until([&] { return d.shows(why); }));
        box.behave();
        CHECK(G::player->pid == -1);  // nothing is left of the last player
        d.click("Okay");
        d.click("Robin Alder");
        REQUIRE(d.playing());
    }

    // The chooser makes no sounds while the game is in the background.
    const auto sounds = make<core::SoundManager>();
    d.app->deactivated.emit();
    // Handed over directly, without a request, while the app counts as inactive, so the chooser
    // opens in the background.
    core::WebCommandManager::processMessages(parseJson(answers[0].first).value);
    REQUIRE(d.until([&] { return d.shows(ended); }));
    CHECK(core::SoundManager::musicMuted());
    CHECK(core::SoundManager::sfxMuted());
    d.app->activated.emit();
    CHECK(core::SoundManager::currentMusic());
    CHECK_FALSE(core::SoundManager::musicMuted());
}

TEST_CASE("login: the first click is heard at once, even if the server is far away") {
    const auto sounds = make<core::SoundManager>();
    Sandbox box;
    box.misbehave("/game/assets/sfx", {.delay = 0.4});
    Start d(box);
    // Enough time for a file that takes 0.4 seconds to arrive. If it were requested at the click,
    // it would still be on its way when the position is read 0.1 seconds later.
    d.run(1.5);
    const auto click = core::SoundManager::playSFX("/game/assets/sfx/interface/button_click.mp3", 50);
    d.run(0.1);
    CHECK(click->position() > 100);
}

TEST_CASE("login: late answers for the last player do not reach the next one") {
    Sandbox box;
    Start d(box);
    d.click("New Game");
    REQUIRE(d.playing());
    constexpr const char* late = R"([["PLAYER", true, {"pid": 77}], ["SESSION_EXPIRED", true, {}]])";
    box.misbehave("/npc/talk/1", {.delay = 5, .reply = late});
    box.misbehave("/npc/talk/2", {.reply = R"([["SESSION_EXPIRED", true, {}]])"});
    // Both commands belong to the first player. The second one is answered first and ends the
    // session, while the answer to the other is still seconds away. If that got through, it would
    // set pid to 77 and end the new session too.
    for (const char* command : {"/npc/talk/1", "/npc/talk/2"}) core::WebCommandManager::sendCommand(command);
    d.click("Okay");
    d.click("New Game");
    REQUIRE(d.playing());
    // The late answer must have come before the checks, or they would pass too early.
    d.until([] { return !pendingJobs(); });
    d.run(0.1);
    CHECK(d.shows("world"));
    CHECK(G::player->pid == 1002);
}

TEST_CASE("login: an account that cannot be stored is reported, and stored as soon as possible") {
    Sandbox box;
    const std::string folder = storeFolder();
    {
        Start d(box);
        // Set after the start, so that the failure strikes when the new account is saved. On Linux
        // no folder can be made under /proc, even with root rights.
        setStoreFolder("/proc/nowhere");
        d.click("New Game");
        REQUIRE(d.playing());
        CHECK(d.until([&] { return d.find("Alert"); }));
        d.run(1);
        d.shot("not-stored");
        setStoreFolder(folder);
        // Nothing is clicked in this time, so a later attempt by the game itself must write the
        // account. The restart below depends on it.
        d.run(61);
    }
    Start d(box);
    d.click("Robin Alder");
    CHECK(d.playing());
}

TEST_CASE("login: accounts appear when the system hands out their key, however late") {
    Sandbox box;
    {
        Start d(box);
        d.click("New Game");
        REQUIRE(d.playing());
    }
    const std::string key = storeFolder() + "/device.key", away = storeFolder() + "/away";
    std::filesystem::rename(key, away);
    std::ofstream(key + "-is-in-the-secret-service");  // which first asks the player for a password
    setStoreFolder(std::string(storeFolder()));
    Start d(box);
    d.run(1);
    CHECK_FALSE(d.shows("Robin Alder"));
    // The key comes back during the same run, and the account has to turn up without a new start.
    std::filesystem::rename(away, key);
    d.click("Robin Alder");
    CHECK(d.playing());
}

TEST_CASE("login: settings apply at once, and after a restart") {
    Sandbox box;
    // The first round expects fine quality by default and switches it off, so rough goes from
    // false to true. The second finds rough still true, which shows that the choice was stored,
    // and switches it back.
    for (const bool fine : {true, false}) {
        Start d(box);
        CHECK(d.stage.rough == !fine);
        G::settings->enable(TamlingsSettings::Quality, !fine);
        CHECK(d.stage.rough == fine);
    }
}

TEST_CASE("login: accounts from the social network") {
    Sandbox box;
    Start d(box);
    const auto press = [&](const char* outcome) {
        d.click("Import Facebook Account");
        REQUIRE(d.until([&] { return d.shows(outcome); }));
    };
    press("Facebook is not supported on this device.");  // this device has none
    d.click("Okay");
    const auto network = make<TestNetwork>();
    core::FacebookAuth::useNetwork(network);
    network->next = {.cancelled = true};  // by the player, who needs no message about it
    d.click("Import Facebook Account");
    d.run(0.5);
    CHECK_FALSE(core::PopupWindowManager::isOnScreen());
    network->next = {};
    press("We had trouble communicating with Facebook. Please try again later.");
    d.click("Okay");
    network->next = {.success = true};
    press("There was a problem logging you in: There is no such account.");
    d.click("Okay");
    network->next = {.cancelled = true};  // the session is open still: nobody is asked again
    box.answer(
        "/auth/import_fb_account_to_mobile",
        parseJson(
            R"([["AUTH_IMPORT_FB_ACCOUNT", true, {"uid": 8, "password": "p", "game": "rk", "name": "Mira",
                   "level": 12, "facebook_uid": 77, "tutorial": 1, "dev": 0, "PHPSESSID": "s"}]])")
            .value);
    box.enter("advanced", "s");
    press("Your Facebook account was successfully imported!");
    CHECK(G::accounts->accounts.empty());
    d.click("Play");
    REQUIRE(d.playing());
    CHECK(G::game == "rk");
    core::FacebookAuth::useNetwork(nullptr);
    Start again(box);
    again.until([&] { return again.shows("Rank 12"); });
    // The button was there at the first start, when no network was set either, so the missing
    // network is not what hides it now.
    CHECK_FALSE(again.shows("Import Facebook Account"));
}

TEST_CASE("login: accounts from the device's game service") {
    Sandbox box;
    {
        Start d(box);
        TamlingsMain::instance()->gameServicePlayer("g77");
        d.click("New Game");
        REQUIRE(d.playing());
        G::accounts->resetAccounts();  // as on another device
    }
    {
        const TestDevice device;
        device.game->who = {"g77", "Robin"};  // it answers at once
        Start d(box, {}, 1136, 640, device);
        CHECK(d.until([&] { return d.shows("1001 brindle"); }, 5));
        TamlingsMain::instance()->backToChooser();
        d.run(1);
        CHECK(d.until([&] { return d.shows("1001 brindle"); }, 5));
    }
    // In the first round the account is known to the server but not stored here, and is listed by
    // its ID. Playing it stores it, so the second round lists it by name.
    for (const bool known : {false, true}) {
        Start d(box);
        d.until([&] { return d.shows("New Game"); });
        TamlingsMain::instance()->gameServicePlayer("g77", "Robin");
        const char* row = known ? "Robin Alder" : "1001 brindle";
        // With no job pending, the service's list has arrived, and the count below would reveal a
        // duplicate of the stored account.
        d.until([&] { return d.shows(row) && !pendingJobs(); });
        CHECK(G::accounts->accounts.size() == 1);
        d.click(row);
        REQUIRE(d.playing());
    }
    Start d(box);
    box.misbehave("/auth/get_gamecenter_accounts", {.refuse = true});
    TamlingsMain::instance()->gameServicePlayer("g77");
    d.until([&] { return d.shows("Sorry, something went wrong. Please try again later."); });
    d.click("Okay");
    d.click("Robin Alder");
    REQUIRE(d.playing());
}
