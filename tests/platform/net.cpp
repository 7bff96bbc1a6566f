#include "driver.h"
#include "peer.h"
#include "test.h"

static std::string reply(std::string_view body, std::string_view head = "200 OK") {
    return "HTTP/1.1 " + std::string(head) + "\r\nContent-Length: " + std::to_string(body.size()) +
           "\r\n\r\n" + std::string(body);
}

TEST_CASE("http: forms, failures and answers side by side") {
    Driver d;
    Peer server([](const Peer::Line& l) {
        for (std::string ask; !(ask = l.read()).empty();) {
            const std::string path = ask.substr(0, ask.find(" HTTP"));
            if (path == "GET /missing")
                l.write(reply("", "404 Not Found"));
            else if (path == "GET /away")
                l.write(reply("", "302 Found\r\nLocation: file:///etc/passwd"));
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
        {{server.url("/a b?x=ü")}, 200, "GET /a%20b?x=%C3%BC|"},
        {{.url = server.url("/form"),
          .headers = {{"X-Own", "yes"}},
          .post = true,
          .form = {{"name", "Zoë & co"}}},
         200,
         "POST /form|name=Zo%C3%AB%20%26%20co|own"},
        {{.url = server.url("/raw"), .post = true, .body = "{}", .type = "application/json"},
         200,
         "POST /raw|{}"},
        {{server.url("/missing")}, 404, ""},
        {{server.url("/away")}, 0, ""},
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
            CHECK(got.error.empty() == (r.status != 0));
            ++answers;
        });
    auto gone = make<Container>();
    httpGet(gone.get(), server.url("/late"), [&] { answers = 1000; });
    gone = nullptr;
    cancelHttp(httpGet(owner.get(), server.url("/late"), [&] { answers = 1000; }));
    d.until([&] { return answers >= rows.size(); });
    CHECK(answers == rows.size());
}

TEST_CASE("socket: lines however they are cut, and every way to end") {
    Driver d;
    const std::string name = "{\"name\":\"Zo\xc3\xab\"}";
    Peer server([&](const Peer::Line& l) {
        const std::string hello = l.read();
        if (hello == "long\r\n") return l.write(std::string(LineSocket::longest + 100, 'x'));
        const std::string all = hello + name + "\r\n\r\nlast\r\nhalf a line";
        for (char c : all) {  // also inside CR LF and inside a letter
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
    s->open("127.0.0.1", server.port);
    d.until([&] { return log.ends_with("closed"); });
    CHECK(log == "first/" + name + "//last/closed");
    log = "-";
    s->open("127.0.0.1", server.port);  // half a line of the earlier one must not come back
    d.until([&] { return log.ends_with("!"); });
    CHECK(log == "-!");
    s->open("127.0.0.1", 1);
    d.until([&] { return log == "-!!"; });
    s->line.add(owner.get(), [&] { s = nullptr; });  // the last hold on it goes while it speaks
    log = "";
    s->open("127.0.0.1", server.port);
    d.until([&] { return !s; });
    CHECK(log == "first/");
}
