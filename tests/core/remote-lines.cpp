/*
 * Drives CommandHandler against a local server that echoes commands, cuts its replies, breaks
 * them, drops the connection or refuses it. Listeners append what they receive to one text, while
 * Log collects the console's lines, so a test can compare what was delivered with what was logged.
 * Connecting, replies and retries happen only while the Driver runs, which is why each step waits
 * with until.
 */
#include "core/remote/CommandHandler.h"
#include "driver.h"
#include "log.h"
#include "peer.h"
#include "sandbox.h"

using namespace core;

TEST_CASE("lines: commands arrive whole however they are cut, and secrets stay out of the log") {
    Driver d;
    Sandbox box;
    Log log;
    auto owner = make<Listener>();
    auto server = make<CommandHandler>("127.0.0.1", box.lines["echo"]);
    std::string heard;
    server->opened.add(owner.get(), [&] {
        server->send("FIND", {{"session", "secret"},
                              {"name", "Zo\xc3\xab <b>"},
                              {"players", Value::list({Value::object({{"session", "secret"}})})}});
        server->send("OFTEN");
    });
    server->listen("FIND", owner.get(), [&](const Value& c) { heard += c["name"].toText() + "/"; });
    server->commandReceived.add(owner.get(), [&](const Value& c) { heard += c["command"].toText() + "/"; });
    server->badCommandReceived.add(owner.get(), [&] { heard += "bad/"; });
    server->closed.add(owner.get(), [&] { heard += "closed"; });
    // The command still reaches commandReceived; the list only affects what is logged.
    server->ignoreList = {"OFTEN"};
    server->send("LOST");  // nobody is listening yet
    box.misbehave("echo", {.cut = true});
    server->tryConnect();
    d.until([&] { return heard.ends_with("OFTEN/"); });
    // The listener for FIND runs before commandReceived, so the name comes ahead of the command.
    CHECK(heard == "Zo\xc3\xab <b>/FIND/OFTEN/");
    CHECK(log.has("Sending command:,FIND,"));
    CHECK(log.has("Zo\xc3\xab &lt;b&gt;"));
    CHECK(log.count("OFTEN") == 2);  // as sent, and in the names
    CHECK(!log.has("<b>"));
    // Covers the session at the top of the command and also the one nested in the list of players.
    CHECK(!log.has("secret"));

    heard.clear();
    // Only the first reply is broken, by a text that is never closed. The connection survives it,
    // and B is answered as usual.
    box.misbehave("echo", {.reply = "{\"session\":\"secret", .times = 1});
    server->send("A");
    server->send("B");
    d.until([&] { return heard.ends_with("B/"); });
    CHECK(heard == "bad/B/");
    CHECK(!log.has("secret"));

    heard.clear();
    box.misbehave("echo", {.drop = true});
    server->send("A");
    d.until([&] { return !heard.empty(); });
    CHECK(heard == "closed");
}

TEST_CASE("lines: a command with very many names does not block the game") {
    Driver d;
    Log log;
    std::string line = R"({"command":"MANY")";
    for (int i = 0; i < 250'000; ++i) line += ",\"" + std::to_string(i) + "\":0";
    const Peer peer([&](const Peer::Line& l) {
        l.write(line + "}\r\n");
        l.read();
    });
    auto owner = make<Listener>();
    auto server = make<CommandHandler>("127.0.0.1", peer.port);
    size_t names = 0;
    server->commandReceived.add(owner.get(), [&](const Value& c) { names = c.size(); });
    // Processor time is measured, so waiting for the connection does not count.
    const double begun = processorTime();
    server->tryConnect();
    d.until([&] { return names > 0; }, 60);
    // The 250'000 numbered names and "command" itself.
    CHECK(names == 250'001);
    // Comparing each name with all earlier ones would take about 250'000 * 250'000 / 2, or 31
    // billion, comparisons, far too many for this limit.
    CHECK(processorTime() - begun < 5);
}

TEST_CASE("lines: six attempts and then an error, or endless attempts") {
    Driver d;
    Sandbox box;
    Log log;
    auto owner = make<Listener>();
    std::string heard;
    const auto connect = [&] {
        auto s = make<CommandHandler>("127.0.0.1", box.lines["echo"]);
        s->opened.add(owner.get(), [&] { heard += "open "; });
        s->failed.add(owner.get(), [&](std::string_view why) { heard += std::string(why) + " "; });
        // Waits 3 seconds before each of 5 further attempts, so with the first there are 6.
        s->retryOnFailedConnect(3, 5);
        s->tryConnect();
        return s;
    };
    box.misbehave("echo", {.refuse = true});
    const double begun = gameTime();
    auto server = connect();
    d.until([&] { return !heard.empty(); });
    // Longer than three pauses, so a seventh attempt would show up in the count below.
    d.run(10);
    CHECK(heard == "Connection refused ");
    CHECK(log.count("Attempting to connect") == 6);
    for (const char* left : {"4", "3", "2", "1", "0"})
        CHECK(log.count("Retrying connection in 3 seconds (Attempts remaining: " + std::string(left) + ")") ==
              1);
    // Five pauses of 3 seconds and the 10 seconds above make 25.
    CHECK(gameTime() - begun > 25);

    heard.clear();
    server = connect();
    // The log keeps the lines of the earlier connection, so the first retry of this one is the
    // second such line.
    d.until([&] { return log.count("Attempts remaining: 4") == 2; });
    box.behave();
    d.until([&] { return !heard.empty(); });
    CHECK(heard == "open ");
    CHECK(server->connected());

    server->close();
    box.misbehave("echo", {.refuse = true});
    server = connect();
    d.until([&] { return log.count("Attempts remaining: 4") == 3; });
    server->close();  // also stops further attempts
    // Counted after close, so that only attempts made later would change it.
    const int attempts = log.count("Attempting to connect");
    d.run(10);
    CHECK(log.count("Attempting to connect") == attempts);
    CHECK(heard == "open ");
}
