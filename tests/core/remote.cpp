/*
 * Sends web commands to a local sandbox or peer and checks what comes back to the callers.
 * WebCommandManager takes a reply as a list of messages, each with a type, a success flag and
 * data, and hands them to the listeners for the type and to the callbacks of the command.
 * WebCommandHandler takes the older form, a single object with success and data. It uses the
 * address and variables given to WebCommandManager::init, so init has to come first for both.
 * Callbacks are tied to an owner and fall silent once it is destroyed.
 */
#include <stdexcept>
#include "core/remote/WebCommandHandler.h"
#include "core/remote/WebCommandManager.h"
#include "driver.h"
#include "log.h"
#include "peer.h"
#include "sandbox.h"

using namespace core;

TEST_CASE("command: messages of the first reply arrive in order") {
    Driver d;
    Sandbox box;
    auto owner = make<Listener>();
    std::string heard;
    for (const char* type : {"PLAYER", "PLAYER_TEAM", "FRIENDS", "GAME_CONFIG", "PRICES", "NEWS"})
        WebCommandManager::listen(type, owner.get(), [&](auto& e) {
            // The inner brackets are needed, because CHECK cannot take apart an expression that
            // contains &&.
            CHECK((e.success && e.data.size() > 0));
            heard += e.type + " ";
        });
    WebCommandManager::init(box.url, {"PHPSESSID=" + box.enter()});
    WebCommandManager::sendCommand(
        owner.get(), "/player_flash/initial_info",
        {.onResult = [&] { heard += "(result) "; }, .onComplete = [&] { heard += "end"; }});
    d.until([&] { return heard.ends_with("end"); });
    // The order is that of the reply and not that of the listen calls above. onResult and then
    // onComplete follow the messages.
    CHECK(heard == "GAME_CONFIG PLAYER FRIENDS PRICES NEWS PLAYER_TEAM (result) end");
}

TEST_CASE("command: each message reaches its listeners, whatever the others do") {
    Driver d;
    Sandbox box;
    Log log;
    auto record = make<Listener>(), screen = make<Listener>(), other = make<Listener>();
    std::string heard;
    const auto note = [&](const char* who) {
        return [&heard, who](auto& e) { heard += who + e.type + e.data["n"].toText() + " "; };
    };
    for (const char* type : {"A", "B", "RESULT"})
        WebCommandManager::listen(type, record.get(), note("record:"));
    WebCommandManager::listen("A", other.get(), [&](auto& e) {
        heard += "once ";
        // Removes this listener while A is being delivered, and then throws. Neither may keep the
        // remaining messages from their listeners, and the second A must no longer come here.
        WebCommandManager::unlisten("A", other.get());
        throw std::runtime_error("<broken>" + e.type);
    });
    WebCommandManager::listen("B", other.get(), note("other:"));
    // null, [] and 7 are no messages and are passed over. The second A has no data, so its number
    // is an empty text.
    box.answer(
        "/x", json(R"([["A",true,{"n":1}],null,["RESULT",false,{"n":2}],[],["A",true],["RESULT",true,{"n":3}],
                              7,["<b>",true,null],["B",true,{"n":4}]])"));
    WebCommandManager::init(box.url);
    const auto send = [&] {
        heard.clear();
        WebCommandManager::sendCommand(screen.get(), "/x",
                                       {.onResult =
                                            [&](auto& e) {
                                                heard +=
                                                    (e.success ? "yes" : "no") + e.data["n"].toText() + " ";
                                                // An exception from the command's own callback must
                                                // not stop the messages that follow, nor onComplete.
                                                throw std::out_of_range("mine");
                                            },
                                        .onComplete = [&] { heard += "end"; },
                                        .onFail = [&] { heard += "failed"; }});
    };
    send();
    d.until([&] { return heard.ends_with("end"); });
    // The first RESULT goes to onResult instead of the listeners, even though it reports no
    // success. The next one finds onResult used up and goes to record.
    CHECK(heard == "record:A1 once no2 record:A record:RESULT3 record:B4 other:B4 end");
    CHECK(log.has("&lt;broken&gt;A"));
    CHECK(log.has("Dispatching with type: &lt;b&gt;<"));

    send();
    // The callbacks of the command are gone with their owner, so the wait below looks for the last
    // message and not for "end".
    screen = nullptr;  // its reply still brings messages for others
    d.until([&] { return heard.ends_with("other:B4 "); });
    // The first RESULT was meant for screen alone. It is lost and not passed on to record.
    CHECK(heard == "record:A1 record:A record:RESULT3 record:B4 other:B4 ");

    heard.clear();
    WebCommandManager::processMessages(json("[]"), other.get(), {.onComplete = [&] { heard += "end"; }});
    // An empty list does not call onComplete during the call.
    CHECK(heard == "");
    WebCommandManager::processMessages(
        json(R"([null,["A",true,{}],["RESULT",true,{"n":5}]])"), other.get(),
        {.onResult = note("me:"), .onMessage = note("first:"), .onComplete = [&] { heard += "end"; }});
    // onMessage sees each message before its listeners or onResult do.
    CHECK(heard == "first:A record:A first:RESULT5 me:RESULT5 end");
}

TEST_CASE("command: an unreadable reply is a failure, reported once") {
    Driver d;
    Sandbox box;
    Log log;
    auto owner = make<Listener>();
    WebCommandManager::init(box.url, {"PHPSESSID=secret"});
    struct Row {
        std::string path;
        sandbox::Mood mood;
        std::string heard, logged;
    };
    // For paths under /auth the log gives only the size of an unreadable reply: "{password:
    // swordfish" has 20 bytes. It also shortens /auth/add/swordfish to /auth/add. An empty object,
    // in contrast to null, counts as success.
    const std::vector<Row> rows{
        {"/a", {.refuse = true}, "failed", "An IOError occurred when attempting web command \"/a\""},
        {"/b", {.drop = true}, "failed", "IOError: "},
        {"/c", {.reply = "null"}, "failed", "\"/c\" failed"},
        {"/d", {.reply = "<h1>Oops"}, "failed", "Original data received: &lt;h1&gt;Oops<"},
        {"/auth/e", {.reply = "{password: swordfish"}, "failed", "Original data received: 20 bytes"},
        {"/auth/add/swordfish", {.refuse = true}, "failed", "attempting web command \"/auth/add\""},
        {"/f", {.reply = "{}"}, "end", "\"/f\" successful"},
        {"/unknown", {}, "failed", "status 404"}};
    for (const Row& r : rows) {
        CAPTURE(r.path);
        // /unknown is left as it is, so that the sandbox itself answers with 404.
        if (r.path != "/unknown") box.misbehave(r.path, r.mood);
        std::string heard;
        WebCommandManager::sendCommand(
            owner.get(), r.path + "?signed=secret",
            {.onComplete = [&] { heard += "end"; }, .onFail = [&] { heard += "failed"; }});
        d.until([&] { return !heard.empty(); });
        // Leaves time for a second report, which would make the text longer than expected.
        d.run(0.2f);
        CHECK(heard == r.heard);
        CHECK_MESSAGE(log.has(r.logged), log.text);
    }
    // The word is both in the variables given to init and in the query of each command, and must
    // be logged from neither.
    CHECK(!log.has("secret"));
    CHECK(!log.has("swordfish"));
}

TEST_CASE("command: the end of the session is reported only to its handler") {
    Driver d;
    Sandbox box;
    auto owner = make<Listener>(), shell = make<Listener>();
    std::string heard;
    WebCommandManager::listen("OVER", owner.get(), [&] { heard += "message "; });
    // The same notice in both forms of reply: as the data of a message, with true, and in a single
    // object, with 1.
    box.answer("/new", json(R"([["OVER",false,{"force_reload":true}]])"));
    box.answer("/old", json(R"({"success":true,"data":{"force_reload":1}})"));
    const auto send = [&](bool old) {
        heard.clear();
        if (old)
            WebCommandHandler::sendCommand(owner.get(), "/old", {.onComplete = [&] { heard += "end"; }});
        else
            WebCommandManager::sendCommand(owner.get(), "/new", {.onComplete = [&] { heard += "end"; }});
        // With a session handler neither onComplete nor a listener is called, so "expired" alone
        // has to end the wait as well.
        d.until([&] { return heard.ends_with("end") || heard == "expired"; });
        return heard;
    };
    WebCommandManager::init(box.url);
    WebCommandHandler::onSessionExpired(shell.get(), [&] { heard += "expired"; });
    CHECK(send(false) == "expired");
    CHECK(send(true) == "expired");
    // The handler goes with its owner. The same replies are then treated like others, and the
    // listener for OVER hears its message.
    shell = nullptr;
    CHECK(send(false) == "message end");
    CHECK(send(true) == "end");
}

TEST_CASE("command: an older command gets the form of reply that it expects") {
    Driver d;
    Sandbox box;
    Log log;
    auto owner = make<Listener>();
    WebCommandManager::init(box.url);
    struct Row {
        const char* reply;
        bool requireSuccess;
        std::vector<std::string> expectData;
        const char* heard;
    };
    // Without requireSuccess a reply that reports no success is still delivered, but null fails
    // even so. An expected name whose value is null fails the command, while a reply with no data
    // at all completes and gives an empty text.
    const std::vector<Row> rows{{R"({"success":true,"data":{"a":1}})", true, {"a"}, "1"},
                                {R"({"success":false,"data":{"a":2}})", true, {}, "failed"},
                                {R"({"success":false,"data":{"a":3}})", false, {}, "3"},
                                {R"({"success":true,"data":{"a":4,"b":null}})", true, {"a", "b"}, "failed"},
                                {R"({"success":true})", true, {"a", "b"}, ""},
                                {"null", false, {}, "failed"}};
    for (const Row& r : rows) {
        CAPTURE(r.reply);
        box.misbehave("/old", {.reply = r.reply});
        // Stands for "no answer yet", since an empty text is one of the expected results.
        std::string heard = "-";
        WebCommandHandler::sendCommand(
            owner.get(), "/old",
            {.onComplete = [&](const Value& v) { heard = v["data"]["a"].toText(); },
             .onFail = [&] { heard = "failed"; },
             .requireSuccess = r.requireSuccess,
             .expectData = r.expectData});
        d.until([&] { return heard != "-"; });
        CHECK(heard == r.heard);
    }
    CHECK(log.has("did not return with expected data. [a,b]"));
}

TEST_CASE("command: what is sent to the server") {
    Driver d;
    std::vector<std::string> asked;
    Peer server([&](const Peer::Line& l) {
        // One connection may carry several requests, so it is read until an empty one marks its
        // end. Each reply offers a cookie, which must not come back in a later request.
        for (std::string ask; !(ask = l.request()).empty();) {
            asked.push_back(ask);
            l.write("HTTP/1.1 200 OK\r\nSet-Cookie: a=b\r\nContent-Length: 2\r\n\r\n[]");
        }
    });
    // Fixes the clock, so that the start of the cb value is known. The lines are compared only as
    // far as they are given in the table.
    setWallTime(1700000000000);
    auto owner = make<Listener>();
    struct Row {
        std::vector<std::string> variables;
        bool old;
        std::string path, line;
    };
    const std::string id = "PHPSESSID=5", cb = "cb=1700000";
    // A cb among the variables does not replace the one that the manager adds at the end. The
    // older form adds none: the space after the address shows that nothing follows. Without
    // variables no question mark is added either.
    const std::vector<Row> rows{
        {{"cb=1", id}, false, "/a", "POST /a?cb=1&" + id + "&" + cb},
        {{}, false, "/a/" + encodeSegment("Zo\xc3\xab?/"), "POST /a/Zo%C3%AB%3F%2F?" + cb},
        {{id}, true, "/a?b=c", "POST /a?b=c&" + id + " "},
        {{}, true, "/a b", "POST /a%20b "}};
    for (const Row& r : rows) {
        WebCommandManager::init(server.url(""), r.variables);
        bool done = false;
        asked.clear();
        if (r.old)
            WebCommandHandler::sendCommand(owner.get(), r.path, {.onFail = [&] { done = true; }});
        else
            WebCommandManager::sendCommand(
                owner.get(), r.path,
                {.onComplete = [&] { done = true; }, .form = {{"who", "Zo\xc3\xab & I"}}});
        d.until([&] { return done; });
        REQUIRE(asked.size() == 1);
        CHECK_MESSAGE(asked[0].starts_with(r.line), asked[0]);
        CHECK(asked[0].find("X-Vantor-Platform: ios\r\n") != std::string::npos);
        CHECK(asked[0].find("X-Vantor-Client-Version: " + std::string(version())) != std::string::npos);
        CHECK(asked[0].find("Cookie") == std::string::npos);
        // An older command sends a single & as its body. The form of a new one is encoded, with
        // %20 for a space and %26 for the & inside the value.
        CHECK(asked[0].ends_with(r.old ? "\r\n\r\n&" : "\r\n\r\nwho=Zo%C3%AB%20%26%20I"));
    }
    setWallTime(0);
}

TEST_CASE("command: a report uses HTTPS even if commands do not") {
    Driver d;
    Sandbox box;
    // Cuts off the five letters of "https" and puts "http" in front, so that commands now have an
    // address without encryption.
    WebCommandManager::init("http" + box.url.substr(5));
    WebCommandManager::logRemote("RESOLUTION", json(R"({"screenDPI":96.5,"os":"<Linux> & co"})"));
    // logRemote is given no callback, so the sandbox is asked until the report has arrived.
    d.until([&] { return box.ask("/sandbox/reports").size() > 0; });
    const Value report = box.ask("/sandbox/reports").at(0);
    CHECK(report["type"].text() == "RESOLUTION");
    // data_json is a text that itself holds JSON, so it is parsed once more. The special
    // characters have to survive both steps.
    CHECK(json(report["data_json"].text())["os"].text() == "<Linux> & co");
}
