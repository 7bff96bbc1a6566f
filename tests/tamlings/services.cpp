/*
 * Checks how the game deals with the device's game service, its push messages and the lack of
 * both. Played runs the game in small steps, collects what TestGameService is told and feeds back
 * a given list of answers. Reports of achievements depend on this exchange, because the next one
 * waits for the answer to the last. Where commands to the server matter, a Log made after the
 * login counts them.
 */
#include "services.h"
#include "core/log.h"
#include "tamlings/data/TamlingsFriends.h"

using Achievement = GameService::Achievement;

namespace {

// What the server asks for and what the service receives, with game times.
struct Played : Program {
    Played(Sandbox& box, const TestDevice& device) : Program(box, device), game(*device.game) {}
    // Returns all that the service was told within the given game time. Each step that told
    // something uses up one answer; when the answers run out, later reports stay unanswered, and
    // answers left over are never sent.
    std::string hear(double seconds, std::initializer_list<bool> answers) {
        std::string all;
        auto answer = answers.begin();
        for (const double until = gameTime() + seconds; gameTime() < until;) {
            run(1. / 30);
            if (game.told.empty()) continue;
            all += game.heard();
            if (answer == answers.end()) continue;
            game.answered.emit(*answer);
            ++answer;
        }
        return all;
    }
    TestGameService& game;
};

}  // namespace

TEST_CASE("services: the game service reports its player") {
    Sandbox box;
    const TestDevice device;
    Played p(box, device);
    std::string told;
    auto& manager = *p.services->gameService;
    manager.signalPlayer.add(&p.stage, [&](auto& who) { told += who.id + "/" + who.alias + " "; });
    manager.signIn();
    // The sign-in failed because who is still empty, so this score must not reach the service.
    manager.submitScore(9);
    CHECK(told == "");
    device.game->who = {"g1", "Robin"};
    manager.signIn();
    manager.signIn();  // signed in already
    manager.submitScore(9);
    device.game->in = false;
    device.game->playerChanged.emit();
    // The lone "/" is the empty player that player() returns once in is false.
    CHECK(told == "g1/Robin g1/Robin / ");
    CHECK(device.game->heard() == "friends achievements friends achievements player_rank=9 ");
}

TEST_CASE("services: the list of friends is sent when it is known, or after eight seconds") {
    // At 1 second the list comes in time and is sent. At 9 the wait is over and an empty list has
    // gone out.
    for (const double when : {1., 9.}) {
        Sandbox box;
        const TestDevice device;
        device.game->who = {"g1", ""};
        Played p(box, device);
        Log log;
        p.services->gameService->signIn();
        p.services->gameService->coordinateFriendLoading();
        std::vector<GameService::Player> friends;
        for (int i = 1; i <= 12; ++i) friends.push_back({"f" + std::to_string(i), ""});
        // A slash must be encoded as %2F, or it would split the path of the command.
        friends[1].id = "a/b";
        p.run(when);
        CHECK(log.has("\"/player_flash/friends/\"") == (when > 8));
        device.game->friendsLoaded.emit(friends);
        p.run(10);
        p.settle();
        const char* all = "\"/player_flash/friends/f1,a%2Fb,f3,f4,f5,f6,f7,f8,f9,f10\"";
        // Only the first ten of twelve friends are named. A list that comes after the wait is not
        // sent by itself, so the count is 0 for 9 seconds.
        CHECK(log.count(all) == 2 * (when < 8));  // sent, and answered
        p.services->gameService->coordinateFriendLoading();
        p.settle();
        // Asking again sends the known list at once, which makes 4 lines after 1 second and 2
        // after 9.
        CHECK(log.count(all) == 2 * (when < 8) + 2);
        CHECK(G::friends->friendByPID(201));
    }
}

TEST_CASE("services: achievements are reported one by one, until the service has accepted them") {
    Sandbox box;
    const TestDevice device;
    device.game->who = {"g1", ""};
    Played p(box, device);
    box.answer("/achievements/needing_update",
               json(R"([["RESULT",true,{"need_update":{"264":40,"265":100,"266":1}}]])"));
    p.services->gameService->syncAchievements();  // without a login
    CHECK(p.hear(1, {}) == "");
    p.services->gameService->signIn();
    // Throws away what signing in has told, so that hear() returns reports only.
    device.game->heard();
    p.services->gameService->syncAchievements();
    p.until([&] { return !device.game->told.empty(); });
    // The refused report is not repeated within these 4.9 seconds.
    CHECK(p.hear(4.9, {false}) == "266:1 ");
    // About five seconds after the refusal 266 is tried again. Each accepted report releases the
    // next, from the highest number down, and 264 gets no answer.
    CHECK(p.hear(1.2, {true, true}) == "266:1 265:100 264:40 ");
    CHECK(p.hear(10, {false}) == "");  // the last report is still unanswered
    device.game->answered.emit(true);
    // An answer too many, with nothing left to report, must not start anything.
    device.game->answered.emit(true);
    CHECK(p.hear(10, {}) == "");
}

TEST_CASE("services: achievements with steps, and with names of their own") {
    Device& d = platform::device();
    // The device is shared by the whole test program, so its maker is put back at the end.
    const std::string was = std::exchange(d.manufacturer, "Android Works");
    {
        Sandbox box;
        TestDevice device;
        device.game->who = {"g1", ""};
        for (int i = 0; i < 91; ++i) device.names.push_back("a" + std::to_string(i));
        Played p(box, device);
        const auto sync = [&](const char* wanted) {
            box.answer("/achievements/needing_update",
                       json(R"([["RESULT",true,{"need_update":)" + std::string(wanted) + "}]]"));
            p.services->gameService->syncAchievements();
            // Drops the request for the list, so that only reports remain to be heard.
            device.game->heard();
            device.game->achievementsLoaded.emit({{"a0", 0, 3, 10}, {"a1", 1}, {"a2"}, {"other", 1}});
            p.settle();
        };
        p.services->gameService->syncAchievements();
        CHECK(device.game->heard() == "");
        p.services->gameService->signIn();
        CHECK(device.game->heard() == "friends achievements ");
        p.services->gameService->submitScore(5);
        CHECK(device.game->heard() == "ranks=5 ");

        struct Row {
            const char *wanted, *told;
        };
        // a0 has 3 of 10 steps done: 0.75 asks for 7.5, which leaves 4.5 and is told as +4. At 0.3
        // nothing is missing, yet +0 is still told. a2 has no steps and is unlocked whole.
        for (const Row& r : {Row{R"({"47":0.75})", "a0+4 "}, Row{R"({"47":0.7})", "a0+3 "},
                             Row{R"({"47":0.3})", "a0+0 "}, Row{R"({"215":1})", "a2! "}, Row{R"([])", ""}}) {
            CAPTURE(r.wanted);
            sync(r.wanted);
            CHECK(p.hear(1, {true}) == r.told);
        }
        sync(R"({"215":1})");
        CHECK(p.hear(10, {false}) == "a2! ");  // not tried again by itself
        sync(R"({"47":1})");
        // The refused a2 was not forgotten: it follows as soon as a0 is accepted. For a0, all 10
        // steps less 3 make 7.
        CHECK(p.hear(1, {true, true}) == "a0+7 a2! ");
        sync(R"({"47":1,"215":0.5})");
        // Both were accepted at their full value before, so neither the same value nor a lower one
        // is told again.
        CHECK(p.hear(10, {true}) == "");
        sync(R"({"1":1})");
        CHECK(p.hear(10, {true}) == "");
    }
    d.manufacturer = was;
}

TEST_CASE("services: push messages") {
    Sandbox box;
    const TestDevice device;
    Program p(box, device);
    Log log;
    auto& push = *p.services->push;
    G::completedTutorial = true;
    p.services->playing();
    CHECK(log.has("Registered for pushes"));
    device.push->received.emit(json(R"({"text":"<b>Hi"})"));
    CHECK(log.has("Push Received"));
    // The text of a message must stay out of the log.
    CHECK(!log.has("Hi"));

    push.init(G::player);
    // Both spellings come down to ab12cd once signs and spaces are removed and letters made small,
    // so the token is sent and stored once.
    for (const char* token : {"<AB12 cd>", "ab12-CD"}) push.onPermissionGivenWithToken(token);
    CHECK(log.count("[WEB COMMAND] \"/auth/add_apple_device_token\"") == 1);
    CHECK(!log.has("AB12"));
    CHECK(G::player->appleDeviceTokens == std::vector<std::string>{"ab12cd"});
    CHECK_FALSE(push.checkForNotification());
    push.openedBy(json(R"({"zone":3})"));
    int zone = 0;
    // The listener comes after the message. openedBy() keeps it until checkForNotification() hands
    // it out, which happens once.
    push.onNotification.add(&p.stage, [&](const Value& v) { zone = v["zone"].toInt(); });
    CHECK(push.checkForNotification());
    CHECK_FALSE(push.checkForNotification());
    CHECK(zone == 3);
}

TEST_CASE("services: a device without any") {
    Sandbox box;
    Program p(box, {});
    Log log;
    G::completedTutorial = true;
    p.services->gameService->signIn();
    p.services->playing();
    // Longer than the eight seconds after which the list of friends is sent without an answer from
    // a service.
    p.run(9);
    p.settle();
    CHECK(log.has("This device has no game service"));
    CHECK(log.has("Push TOKEN: not registered"));
    CHECK(log.count("\"/player_flash/friends/\"") == 2);
    CHECK(log.count("[WEB COMMAND]") == 2);  // no other command was sent
}
