/*
 * Tests a sandbox server from outside: over plain HTTP, through the commands of box.ask, and as a
 * process that is started, killed or left alone. What must outlive one server lies in a Folder
 * whose path is handed over with --memory or --content, so that a later Sandbox with the same path
 * finds what an earlier one wrote. Where the test is itself a client, it sends first and then
 * waits in d.until for a callback or a message to arrive. Several tests rename the Folder away
 * while the server runs, which makes its writes fail, and must rename it back before they can go
 * on.
 */
#include <poll.h>
#include <unistd.h>
#include <csignal>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <memory>
#include "driver.h"
#include "fighter.h"
#include "platform/data/store.h"
#include "sandbox.h"
#include "test.h"

namespace {
// Owner for the HTTP calls, with nothing of its own. It is kept in a local until the answers have
// come.
struct Listener : Object {};
// Scratch directory for the length of one test. The path is the same for all, so two of them must
// not live at once: the first to go would delete the other's files. Declared before a Sandbox, it
// is destroyed after it, when the server no longer needs it.
struct Folder {
    std::string path = storeFolder() + "/sandbox";
    Folder() { std::filesystem::create_directories(path); }
    ~Folder() { std::filesystem::remove_all(path); }
    // A stream creates a file but no directory, so "content/game/a b.png" needs content/game
    // first. The stream is a temporary, so the text is written out and the file closed when the
    // statement ends.
    void write(const std::string& name, std::string_view text) const {
        std::filesystem::create_directories(std::filesystem::path(path + "/" + name).parent_path());
        std::ofstream(path + "/" + name) << text;
    }
};
}  // namespace

TEST_CASE("sandbox: serves its content folder, and nothing outside it") {
    Driver d;
    const Folder folder;
    folder.write("secret", "x");
    folder.write("content/game/a b.png", "picture");
    folder.write("content/big.mp3", std::string(5'000'000, 'm'));
    // Its path begins with the full text of the content folder's path, so a comparison of prefixes
    // that forgets the separator would let it through.
    folder.write("content-not", "x");
    Sandbox box({"--content=" + folder.path + "/content"});
    auto owner = make<Listener>();
    struct Row {
        const char* path;
        size_t size;
    };
    // Size 0 stands for a refusal with 404. The picture has 7 bytes and is found with its space
    // encoded or plain, and with a query behind the name. In the last three rows %2e is a dot and
    // %2f a slash, so they leave the folder only once they are decoded.
    for (const Row& r : {Row{"/game/a%20b.png", 7}, Row{"/game/a b.png?v=2", 7}, Row{"/big.mp3", 5'000'000},
                         Row{"/game", 0}, Row{"/missing", 0}, Row{"/%2e%2e/secret", 0},
                         Row{"/..%2fsecret", 0}, Row{"/..%2fcontent-not", 0}}) {
        CAPTURE(r.path);
        int status = 0;
        httpGet(owner.get(), box.url + r.path, [&](HttpReply& reply) {
            status = reply.status;
            CHECK(reply.body.size() == r.size);
        });
        // The callback writes to locals of this round, so the wait must end before they go out of
        // scope. Status doubles as the signal that the answer is there.
        d.until([&] { return status != 0; });
        CHECK(status == (r.size ? 200 : 404));
    }
}

// A length that points back to the start of the request would make the server read it for ever.
TEST_CASE("sandbox: a negative content length ends only that connection") {
    Driver d;
    Sandbox box;
    auto owner = make<Listener>();
    int answers = 0;
    constexpr int from = 60, to = 260;  // one of them is the length of the header
    // Starts 200 requests without waiting in between, with lengths from -60 to -259. The length of
    // the header is not known here, so a whole range is tried.
    for (int length = from; length < to; ++length)
        http(owner.get(), {.url = box.url, .headers = {{"Content-Length", std::to_string(-length)}}},
             [&](HttpReply& reply) {
                 CHECK(reply.status == 0);
                 ++answers;
             });
    d.until([&] { return answers == to - from; });
    // The server must still be there for others after all those broken connections.
    CHECK(box.ask("/sandbox/reports").isList());
}

TEST_CASE("sandbox: players are restored after a restart, a kill or a damaged file") {
    const Folder folder;
    const std::string memory = folder.path + "/players";
    std::string login;
    {
        Sandbox box({"--memory=" + memory});
        // An answer is a list of messages, each with its type, whether it succeeded, and its data.
        // So at(1).at(2) is the data of the second message.
        const Value account = box.ask("/auth/create_account", "game=brindle").at(1).at(2);
        login = "uid=" + account["uid"].toText() + "&password=" + account["password"].toText();
        CHECK(box.ask("/auth/uid_password", login).at(0).at(1).toBool());  // from now on in another window
        // The login above opened a new session, which ends the one that came with the account.
        const Value first = box.ask("/quests/main?PHPSESSID=" + account["PHPSESSID"].toText());
        CHECK(first.at(0).at(0).text() == "SESSION_EXPIRED");
    }
    // The number of the round is also the stock expected at its start: 4 at first, and one more
    // for each purchase. Rounds 5 and 7 end with a kill, the others in the ordinary way, so the 6
    // found in round 6 proves that the purchase before a kill was kept.
    for (int potions = 4; potions < 8; ++potions) {
        Sandbox box({"--memory=" + memory});
        const Value session = box.ask("/auth/uid_password", login).at(1).at(2)["PHPSESSID"];
        REQUIRE(session.isText());
        CHECK(box.player()["items"]["101"].toInt() == potions);
        CHECK(box.ask("/shop/purchase/101/minor/1?PHPSESSID=" + session.toText()).at(0).at(1).toBool());
        if (potions % 2) box.kill();  // answered commands must survive a crash
    }
    {
        Sandbox box({"--memory=" + memory});
        const Value session = box.ask("/auth/uid_password", login).at(1).at(2)["PHPSESSID"];
        box.set(Value().set("virtue", 0));
        std::filesystem::rename(folder.path, folder.path + "-away");  // so that nothing can be written
        box.pass(3600);                                               // virtue grows
        // The growth cannot be kept now, yet an ordinary request is still answered. An explicit
        // change is refused with a message instead, and must leave the old value in place.
        CHECK(box.ask("/player_flash/team?PHPSESSID=" + session.toText()).at(0).at(1).toBool());
        const Value refused = box.ask("/sandbox/set", R"(data={"minor_currency":777777})");
        CHECK(refused.at(0).at(2)["msg"].isText());
        CHECK(box.player()["minor_currency"].toInt() != 777777);
        std::filesystem::rename(folder.path + "-away", folder.path);
        // Gives the server time to write again, now that the folder is back, before the same
        // change is expected to succeed.
        Sandbox::passAll(0.5);
        box.set(Value().set("minor_currency", 777777));
    }
    const std::string text = fileText(memory);
    CHECK(text.find("777777") != text.npos);
    // "&password=" has 10 characters, so what remains is the bare password, which must not stand
    // in the file as it was typed.
    CHECK(text.find(login.substr(login.find("&password=") + 10)) == text.npos);

    // With half a file all players start anew, but the damaged file is kept.
    std::ofstream(memory) << text.substr(0, text.size() / 2);
    folder.write("players.new17", "half of what a killed one wrote");
    Sandbox box({"--memory=" + memory});
    CHECK(box.ask("/auth/uid_password", login).at(0).at(0).text() == "AUTH_ERROR");
    CHECK(std::filesystem::exists(memory + ".unreadable"));
    CHECK_FALSE(std::filesystem::exists(memory + ".new17"));
}

// The disk fills while the fight goes on: it began when there was still room.
TEST_CASE("sandbox: a fight whose result cannot be kept does not count, and says so") {
    Driver d;
    const Folder folder;
    const std::string away = folder.path + "-away";
    Sandbox box({"--memory=" + folder.path + "/players"});
    const std::string fight = "/sandbox/fight?zone=3&PHPSESSID=" + box.enter();
    box.set(Value().set("captures_bought", 2));
    // With an empty end the player's usual turns stay, and the fight runs until it is decided. The
    // other two send their message when a turn comes.
    for (const char* end : {"", "GAME_FLEE", "GAME_CAPTURE_TAMLING_PURCHASED"}) {
        CAPTURE(end);
        std::string before;
        // First without room, then with it. The failed fight must leave the player exactly as
        // before, and the same fight must then change something, which shows that the comparison
        // can tell the difference.
        for (const bool full : {true, false}) {
            const auto me = make<Player>(box, box.ask(fight).at(0).at(2));
            if (*end) me->turn = [&] { me->line->send(end); };
            // Holds back the player's own ready message, so that the folder can be moved after the
            // fight is set up and before it begins.
            me->ready = false;
            d.until([&] { return me->has("GAME_PLAYERS"); });
            before = platform::toJson(box.player());
            if (full) std::filesystem::rename(folder.path, away);
            me->line->send("GAME_PLAYER_READY");
            d.until([&] { return me->has("KILL") || me->has("GAME_RESULT") || me->has("TAMLING_CAPTURED"); });
            if (full) std::filesystem::rename(away, folder.path);
            Sandbox::passAll(0.5);  // after which it tries to write again
            CHECK(me->has("KILL") == full);
            CHECK(me->has("GAME_OVER") == (!full && !*end));
            CHECK((platform::toJson(box.player()) == before) == full);
        }
    }
}

TEST_CASE("sandbox: games with the same players share one sandbox, which ends with the last of them") {
    const Folder folder;
    const std::vector<std::string> options{"--memory=" + folder.path + "/players", "--shared"};
    // Held by pointer, so that it can end before the second one, although it was made earlier.
    auto first = std::make_unique<Sandbox>(options);
    Sandbox second(options);
    CHECK(first->url == second.url);
    first->enter("new", "ann");
    first = nullptr;
    ::usleep(1'200'000);  // it checks once a second
    CHECK(second.player()["name"].text() == "Adventurer");
}

TEST_CASE("sandbox: each account has its own player, and no session opens another's") {
    Sandbox box;
    // Gives the gold as text, or the type of the first message if there is no PLAYER among them,
    // so that one comparison serves for both amounts and refusals.
    const auto gold = [&](const std::string& session) {
        const Value answer = box.ask("/player_flash/initial_info?PHPSESSID=" + session);
        for (const Value& m : answer.items())
            if (m.at(0).text() == "PLAYER") return m.at(2)["minor_currency"].toText();
        return answer.at(0).at(0).toText();
    };
    box.enter("advanced", "ann");
    // This takes no session and changes the player who entered last, so it must come before bob
    // enters.
    box.set(Value().set("minor_currency", 7));
    box.enter("new", "bob");
    CHECK(gold("ann") == "7");
    CHECK(gold("bob") == "100");
    CHECK(gold("eve") == "SESSION_EXPIRED");
    CHECK(gold("") == "SESSION_EXPIRED");
    const Value account = box.ask("/auth/create_account", "game=rk").at(1).at(2);
    const std::string session = account["PHPSESSID"].toText(),
                      login = "uid=" + account["uid"].toText() + "&password=" + account["password"].toText();
    CHECK(gold(session) == "2450");
    CHECK(box.ask("/auth/delete_account", login + "x").at(0).at(0).text() == "AUTH_ERROR");
    CHECK(box.ask("/auth/delete_account", login).at(0).at(1).toBool());
    CHECK(gold(session) == "SESSION_EXPIRED");
    CHECK(box.ask("/auth/uid_password", login).at(0).at(0).text() == "AUTH_ERROR");
}

TEST_CASE("sandbox: refuses other users of the machine") {
    Sandbox box;
    // Opens the port as descriptor 3, sends a command and waits up to 5 seconds for a line. The
    // exit status is that of read, so 0 means that an answer came. The first run must succeed, or
    // the failure of the second would prove nothing.
    const std::string asks = "bash -c 'exec 3<>/dev/tcp/127.0.0.1/" + std::to_string(box.lines["echo"]) +
                             R"(; printf "{\"command\":\"hello\"}\r\n" >&3; read -t 5 <&3' 2>/dev/null)";
    CHECK(std::system(asks.c_str()) == 0);
    CHECK(std::system(("setpriv --reuid=65534 --clear-groups " + asks).c_str()) != 0);
}

TEST_CASE("sandbox: ends with the process that started it") {
    const std::string program =
        std::filesystem::read_symlink("/proc/self/exe").parent_path() / "../sandbox/sandbox";
    // The shell prints its own process number and starts the server as its child. Then exec puts
    // sleep in its place under the same number, so killing that number kills the server's parent.
    FILE* starter = ::popen(("echo $$; '" + program + "' & exec sleep 100").c_str(), "r");
    std::string said;
    char some[4096];
    pollfd pipe{::fileno(starter), POLLIN, 0};
    ssize_t n = -1;  // 0: the other end is closed
    while (n != 0 && ::poll(&pipe, 1, 60'000) > 0) {
        if ((n = ::read(pipe.fd, some, sizeof some)) > 0) said.append(some, size_t(n));
        // The shell's number is the first line, and stoi stops at its end. The closing brace ends
        // the line that the server prints, so the starter is not killed before the server is
        // running.
        if (said.ends_with("}\n")) ::kill(std::stoi(said), SIGKILL);
    }
    CHECK(said.find("{\"web\":") != said.npos);
    // The server inherited the writing end of the pipe, so the end of the data shows that it is
    // gone too, and not just its starter.
    CHECK(n == 0);
    ::pclose(starter);
}
