#include <netdb.h>
#include <optional>
#include "driver.h"
#include "peer.h"
#include "sandbox.h"
#include "test.h"

static std::string reply(std::string_view body, std::string_view head = "200 OK") {
    return "HTTP/1.1 " + std::string(head) + "\r\nContent-Length: " + std::to_string(body.size()) +
           "\r\n\r\n" + std::string(body);
}

template <class F>
static bool soon(F f) {  // for events of the other side, in real time
    for (int i = 0; i < 60'000 && !f(); ++i) std::this_thread::sleep_for(std::chrono::milliseconds(1));
    return f();
}

TEST_CASE("http: forms, failures and answers side by side") {
    Driver d;
    Peer server([](const Peer::Line& l) {
        for (std::string ask; !(ask = l.request()).empty();) {
            const std::string path = ask.substr(0, ask.find(" HTTP"));
            if (path == "GET /missing")
                l.write(reply("", "404 Not Found"));
            else if (path == "GET /away")
                l.write(reply("", "302 Found\r\nLocation: file:///etc/passwd"));
            else if (path == "GET /nowhere")
                l.write(reply("it has moved", "302 Found"));
            else if (path == "POST /moved")
                l.write(reply("", "307 Temporary Redirect\r\nLocation: /form"));
            else if (path == "POST /done")
                l.write(reply("", "302 Found\r\nLocation: /form"));
            else if (path == "GET /long")
                l.write(reply(std::string(2000, 'x')));
            else if (path == "GET /silent")
                return l.pause(1500);
            else
                l.write(reply(path + "|" + ask.substr(ask.find("\r\n\r\n") + 4) +
                              (ask.find("X-Own: yes") != ask.npos ? "|own" : "")));
        }
    });
    auto owner = make<Container>();
    struct Row {
        HttpRequest ask;
        int status;
        std::string body;
    };
    const std::vector<Row> rows{
        {{server.url("/a b%20c 5%?x=ü")}, 200, "GET /a%20b%20c%205%25?x=%C3%BC|"},
        {{.url = server.url("/form"),
          .headers = {{"X-Own", "yes"}},
          .post = true,
          .form = {{"name", "Zoë & co"}}},
         200,
         "POST /form|name=Zo%C3%AB%20%26%20co|own"},
        {{.url = server.url("/raw"), .post = true, .body = "{}", .type = "application/json"},
         200,
         "POST /raw|{}"},
        {{.url = server.url("/moved"), .post = true, .form = {{"a", "b"}}}, 200, "POST /form|a=b"},
        {{.url = server.url("/done"), .post = true, .form = {{"a", "b"}}}, 200, "GET /form|"},
        {{server.url("/missing")}, 404, ""},
        {{server.url("/away")}, 0, ""},
        {{server.url("/nowhere")}, 302, ""},
        {{.url = server.url("/long"), .limit = 1000}, 0, ""},
        {{.url = server.url("/silent"), .stallTime = 0.5f}, 0, ""},
        {{"file:///etc/passwd"}, 0, ""},
        {{server.url("/x\r\nEvil: yes")}, 0, ""},
        {{"http://127.0.0.1:1/"}, 0, ""}};
    size_t answers = 0;
    for (const Row& r : rows)
        http(owner.get(), r.ask, [&](HttpReply& got) {
            CAPTURE(r.ask.url);
            CHECK(got.status == r.status);
            if (r.status == 200) CHECK(got.body == r.body);
            CHECK(got.ok() == (r.status == 200));
            ++answers;
        });
    d.until([&] { return answers >= rows.size(); });
    CHECK(answers == rows.size());
}

TEST_CASE("http: a request ends with its owner or when it is cancelled, and closes its connection") {
    Driver d;
    std::atomic<int> asked{0}, hungUp{0};
    Peer server([&](const Peer::Line& l) {  // never answers
        if (!l.read().empty()) ++asked;
        if (l.read().empty()) ++hungUp;
    });
    auto owner = make<Container>(), gone = make<Container>();
    const int cancelled = httpGet(owner.get(), server.url("/a"), [&] { FAIL("cancelled"); });
    httpGet(gone.get(), server.url("/b"), [&] { FAIL("nobody is there"); });
    REQUIRE(soon([&] { return asked == 2; }));
    const auto start = std::chrono::steady_clock::now();
    cancelHttp(cancelled);
    gone = nullptr;
    d.until([&] { return pendingJobs() == 0; });
    CHECK(soon([&] { return hungUp == 2; }));
    CHECK(std::chrono::steady_clock::now() - start < std::chrono::milliseconds(900));
}

TEST_CASE("http: hanging downloads hold up neither other servers nor commands to their own") {
    Driver d;
    std::atomic<int> asked{0};
    Peer hanging([&](const Peer::Line& l) {
        const std::string ask = l.request();
        if (ask.starts_with("POST")) return l.write(reply("x"));
        if (!ask.empty()) ++asked;
        l.read();
    });
    Peer quick([](const Peer::Line& l) {
        l.request();
        l.write(reply("x"));
    });
    auto owner = make<Container>();
    for (int i = 0; i < 200; ++i) httpGet(owner.get(), hanging.url(), [] { FAIL("it never answers"); });
    CHECK(soon([&] { return asked >= 64; }));
    for (const HttpRequest& ask : {HttpRequest{.url = quick.url()}, {.url = hanging.url(), .post = true}}) {
        int status = 0;
        http(owner.get(), ask, [&](HttpReply& r) { status = r.status; });
        d.until([&] { return status; }, 5);
        CHECK(status == 200);
    }
}

TEST_CASE("http: connections are reused, and one that the server has closed does no harm") {
    Driver d;
    std::atomic<int> closed{0};
    Peer server([&](const Peer::Line& l) {
        for (int i = 0; i < 3 && !l.request().empty(); ++i) l.write(reply("x"));
        l.end();
        ++closed;
    });
    auto owner = make<Container>();
    for (int i = 1; i <= 7; ++i) {
        int status = 0;
        http(owner.get(), {.url = server.url("/command"), .post = true, .form = {{"a", "b"}}},
             [&](HttpReply& r) { status = r.status; });
        d.until([&] { return status; });
        CHECK(status == 200);
        CHECK(soon([&] { return closed == i / 3; }));
        if (i % 3 == 0) ::sleep(1);  // for newer versions of curl, which trust a connection for a second
    }
    CHECK(server.visits == 3);
}

TEST_CASE("http: a server without a valid certificate learns nothing") {
    Driver d;
    const Sandbox box;  // its certificate is valid for 127.0.0.1 and localhost
    auto owner = make<Container>();
    const std::string port = box.url.substr(box.url.rfind(':'));
    for (const auto& [host, good] :
         {std::pair("127.0.0.1", true), {"localhost", true}, {"[::ffff:127.0.0.1]", false}}) {
        int status = -1;
        httpGet(owner.get(), "https://" + std::string(host) + port + "/",
                [&](HttpReply& r) { status = r.status; });
        d.until([&] { return status >= 0; });
        CHECK((status > 0) == good);
    }
}

TEST_CASE("http: a form goes to no other host and never in clear text, and a trickling answer is given up") {
    Driver d;
    Sandbox box;
    std::string heard;
    Peer plain([&](const Peer::Line& l) {
        heard += l.request();
        l.write(reply("caught"));
    });
    std::atomic<bool> enough = false;
    Peer server([&](const Peer::Line& l) {
        const std::string ask = l.request(), port = std::to_string(plain.port);
        if (ask.starts_with("POST /elsewhere"))
            l.write(reply("", "307 Temporary Redirect\r\nLocation: http://localhost:" + port + "/"));
        if (ask.starts_with("POST /here"))
            l.write(reply("", "308 Permanent Redirect\r\nLocation: http://127.0.0.1:" + port + "/"));
        if (!ask.starts_with("GET /trickle")) return;
        for (l.write("HTTP/1.1 200 OK\r\nContent-Length: 100000\r\n\r\n"); !enough; l.pause(20)) l.write("x");
    });
    auto owner = make<Container>();
    const HttpForm secret{{"password", "swordfish"}};
    const auto ask = [&](HttpRequest r) {
        std::optional<HttpReply> got;
        http(owner.get(), std::move(r), [&](HttpReply& reply) { got = reply; });
        d.until([&] { return got.has_value(); });
        return got.value_or(HttpReply());
    };
    CHECK_FALSE(ask({.url = server.url("/elsewhere"), .post = true, .form = secret}).ok());
    // A redirect from https to http on the same host.
    box.misbehave("/away", {.reply = plain.url("/"), .status = 307});
    CHECK_FALSE(ask({.url = box.url + "/away", .post = true, .form = secret}).ok());
    CHECK_FALSE(ask({.url = box.url + "/away"}).ok());
    CHECK(heard == "");
    CHECK(ask({.url = server.url("/here"), .post = true, .form = secret}).body == "caught");  // another port
    CHECK(heard.find("swordfish") != heard.npos);

    CHECK_FALSE(ask({.url = server.url("/trickle"), .wholeTime = 0.3f}).ok());
    enough = true;
}

TEST_CASE("socket: receives lines cut anywhere, and notices every way to end") {
    Driver d;
    const std::string name = "{\"name\":\"Zo\xc3\xab\"}";
    Peer server([&](const Peer::Line& l) {
        const std::string hello = l.read();
        if (hello == "long\r\n") return l.write(std::string(LineSocket::longest + 100, 'x'));
        const std::string all = hello + name + "\r\n\r\nlast\r\nhalf a line";
        for (char c : all) {  // also between CR and LF, and inside a letter
            l.write({&c, 1});
            l.pause(1);
        }
    });
    auto owner = make<Container>();
    auto s = make<LineSocket>();
    std::string log;
    s->opened.add(owner.get(), [&] { s->send(log.empty() ? "first" : "long"); });
    s->line.add(owner.get(), [&](std::string_view l) { log += std::string(l) + "/"; });
    s->closed.add(owner.get(), [&] { log += "closed"; });
    s->failed.add(owner.get(), [&](std::string_view) { log += "!"; });
    // "localhost" may have a second address where nobody listens. A minimal system does not know the name.
    s->open(gethostbyname("localhost") ? "localhost" : "127.0.0.1", server.port);
    d.until([&] { return log.ends_with("closed"); });
    CHECK(log == "first/" + name + "//last/closed");
    log = "-";
    s->open("127.0.0.1", server.port);  // half a line of the last connection must not come back
    d.until([&] { return log.ends_with("!"); });
    CHECK(log == "-!");
    s->open("127.0.0.1", 1);
    d.until([&] { return log == "-!!"; });
    s->line.add(owner.get(), [&] { s = nullptr; });  // drops the last reference during its own signal
    log = "";
    s->open("127.0.0.1", server.port);
    d.until([&] { return !s; });
    CHECK(log == "first/");
}

TEST_CASE("socket: sends everything before it closes, but does not wait for ever") {
    Driver d;
    std::string heard;
    std::atomic<bool> over{false};
    Peer server([&](const Peer::Line& l) {
        for (std::string s; !(s = l.read()).empty();) heard += s;
        over = true;
    });
    auto s = make<LineSocket>();
    bool left = false;
    s->opened.add(s.get(), [&] {
        s->send("LEAVE");
        s->close();
        s->send("too late");
        left = true;
    });
    s->open("127.0.0.1", server.port);
    d.until([&] { return left; });
    CHECK(soon([&] { return over.load(); }));
    CHECK(heard == "LEAVE\r\n");

    const int full = ::socket(AF_INET, SOCK_STREAM, 0);  // takes one guest, and lets all others wait
    sockaddr_in a{};
    a.sin_family = AF_INET;
    a.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t n = sizeof a;
    (void)!::bind(full, reinterpret_cast<sockaddr*>(&a), n);
    ::getsockname(full, reinterpret_cast<sockaddr*>(&a), &n);
    ::listen(full, 0);
    auto guest = make<LineSocket>();
    guest->open("127.0.0.1", ntohs(a.sin_port));
    d.until([&] { return guest->isOpen(); });
    std::string why;
    s->failed.add(s.get(), [&](std::string_view w) { why = w; });
    s->open("127.0.0.1", ntohs(a.sin_port), 0.2f);
    d.until([&] { return !why.empty(); });
    CHECK(why == "Connection timed out");
    ::close(full);
}

TEST_CASE("http: a form is posted only once, whatever breaks") {
    Driver d;
    std::atomic<int> orders{0};
    Peer server([&](const Peer::Line& l) {
        for (std::string ask; !(ask = l.request()).empty();) {
            if (ask.starts_with("POST /buy") && ++orders) return;  // reads the request, and hangs up
            l.write(reply("warm", ask.starts_with("POST /shop") ? "307 Temporary Redirect\r\nLocation: /buy"
                                                                : "200 OK"));
        }
    });
    auto owner = make<Container>();
    for (const auto& [path, body] : {std::pair("/buy", ""), {"/buy", "item=7"}, {"/shop", "item=7"}}) {
        int answers = 0;
        http(owner.get(), {.url = server.url("/hello"), .post = true}, [&] { ++answers; });
        d.until([&] { return answers == 1; });
        http(owner.get(), {.url = server.url(path), .post = true, .body = body}, [&](HttpReply& r) {
            CHECK_FALSE(r.ok());
            ++answers;
        });
        d.until([&] { return answers == 2; });
    }
    CHECK(orders == 3);
}
