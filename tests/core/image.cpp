/*
 * Tests how pictures are fetched over HTTP, shared, kept, retried and released, against a small
 * server on the same machine. The server draws a PNG whose size follows from the number in the
 * address, so a width tells which address a picture came from. It counts the requests per address,
 * which tells a download from an answer out of memory or disk. Each test creates the server before
 * the driver, because the server's constructor points GameGlobals::cdnURL at its port; the driver
 * is thus also destroyed first.
 */
#include <map>
#include <mutex>
#include "core/data/GameGlobals.h"
#include "core/managers/AssetRetriever.h"
#include "driver.h"
#include "peer.h"
#include "platform/device/device.h"
#include "test.h"

using namespace core;

namespace {

// "/7.png" is 7 + 1 pixels wide and high, "/wide7.png" one pixel high. "/slow..." takes its time, "/none..."
// does not exist, and "/single..." has no double size.
struct Pictures {
    std::mutex m;
    std::map<std::string, int> asked;
    std::atomic<const char*> trouble{nullptr};  // the answer to everything
    // Declared last: members are destroyed in reverse order, so what the handler uses exists
    // before the peer and outlives it.
    Peer peer{[this](const Peer::Line& line) {
        std::string path = line.read();
        // Cuts the path out of the request line: "GET /7.png HTTP/1.1" has its slash at 4 and "
        // HTTP" at 10, which leaves the 6 characters "/7.png".
        path = path.substr(path.find('/'), path.find(" HTTP") - path.find('/'));
        {
            // The lock ends before the pause below, so a slow answer does not hold up the counting
            // of others. Requests that meet trouble are counted too.
            std::lock_guard l(m);
            ++asked[path];
        }
        const int side = std::atoi(path.c_str() + path.find_first_of("0123456789")) + 1;
        if (path.find("slow") != path.npos) line.pause(30);
        // Read once into a local, since a test may set it back to null between the check and the
        // use.
        if (const char* status = trouble)
            return line.write("HTTP/1.1 " + std::string(status) + "\r\nContent-Length: 6\r\n\r\n<html>");
        const int high = path.find("wide") != path.npos ? 1 : side;
        const std::string png = make<Bitmap>(side, high, 0xff40c080)->png();
        const bool missing = path.find("none") != path.npos || path.starts_with("/single7@2x");
        // "Hello" goes out with status 200: a download that succeeds but holds no picture.
        const std::string body = missing ? "" : path.find("text") != path.npos ? "Hello" : png;
        line.write("HTTP/1.1 " + std::string(body.empty() ? "404 Not Found" : "200 OK") +
                   "\r\nContent-Length: " + std::to_string(body.size()) + "\r\nConnection: close\r\n\r\n" +
                   body);
    }};
    Pictures() { GameGlobals::cdnURL = "http://127.0.0.1:" + std::to_string(peer.port); }
    ~Pictures() { GameGlobals::cdnURL.clear(); }
};

}  // namespace

TEST_CASE("image: with five hundred requests each holder shows its latest picture") {
    Pictures server;
    Driver d;
    std::vector<Ref<RemotePicture>> holders;
    std::vector<int> expected;
    for (int i = 0; i < 500; ++i) {
        auto h = d.stage.add(make<RemotePicture>());
        holders.push_back(h);
        const std::string n = std::to_string(i % 400);  // some of them twice
        if (i % 3 == 0) h->load("/slow" + n + ".png");
        if (i % 7 == 0) h->load("/none" + n + ".png");
        const bool missing = i % 11 == 0;
        // The last load decides. For i = 21 the holder asks for /slow21, /none21 and then /21.png,
        // and must end up 22 pixels wide.
        h->load((missing ? "/none" : "/") + n + ".png");
        expected.push_back(missing ? 0 : i % 400 + 1);
    }
    int settled = 0;
    for (auto& h : holders) h->settled.add(h.get(), [&] { ++settled; });
    d.until([&] { return settled == 500; }, 60);
    d.until([] { return pendingJobs() == 0; }, 60);  // also those without an owner
    // Still 500 after the remaining jobs: a superseded request that ends late must not settle its
    // holder again.
    CHECK(settled == 500);
    for (size_t i = 0; i < 500; ++i) {
        const auto b = holders[i]->bitmap();
        REQUIRE((b ? b->width() : 0) == expected[i]);
    }
    // The final loads alone come to 419 different addresses, so more than 550 shows that
    // superseded ones are fetched as well. The count of 1 below means that holders of the same
    // address share one request, even where the answer is 404.
    CHECK(server.asked.size() > 550);
    for (auto& address : server.asked) {
        CAPTURE(address.first);
        REQUIRE(address.second == 1);
    }
}

TEST_CASE("image: outcomes") {
    Pictures server;
    Driver d;
    const std::string cdn = GameGlobals::cdnURL;
    int answers = 0;
    Ref<const Bitmap> got;
    // Returns whether the callback ran within the call. Clearing got first keeps an earlier
    // picture from passing for the new answer.
    const auto ask = [&](const std::string& url) {
        const int before = answers;
        got = nullptr;
        AssetRetriever::getImageAsset(url, d.app.get(), [&](Ref<const Bitmap> b) { got = b, ++answers; });
        return answers > before;
    };
    const auto answered = [&](const std::string& url) {
        const int before = answers;
        return ask(url) || d.until([&] { return answers > before; });
    };
    CHECK(answered("/9.png"));
    REQUIRE(got);
    const Ref<const Bitmap> first = got;
    CHECK(ask(cdn + "/9.png"));  // loaded already: the answer comes within the call, with the same picture
    CHECK(got == first);
    CHECK(AssetRetriever::loaded("/9.png") == first);
    // A 404, a text, a picture 5001 pixels wide and two addresses that are not HTTP: each is
    // answered, with null.
    for (const char* url :
         {"/none1.png", "/text1.png", "/wide5000.png", "ftp://127.0.0.1/1.png", "file:///etc/passwd"}) {
        CAPTURE(url);
        CHECK(answered(url));
        CHECK(!got);
    }
    CHECK(ask("/none1.png"));  // known to be missing

    // An address that names no picture is never asked for.
    const int before = answers;
    for (const std::string& url : {std::string(), std::string("/"), cdn + "/", cdn + "/noURL"}) ask(url);
    d.run(0.5);
    // Not even a null answer comes for these, so a caller must not wait for one.
    CHECK(answers == before);

    // The request is made once, while the server refuses. The picture must reach that same
    // callback later, without a second ask.
    server.trouble = "429 Too Many Requests";
    ask("/12.png");
    d.until([] { return !pendingJobs(); });
    server.trouble = nullptr;
    CHECK(d.until([&] { return bool(got); }));

    // The server does not listen on this port: a failed connection is also answered with null.
    GameGlobals::cdnURL = "http://127.0.0.1:1";
    CHECK(answered("/3.png"));
    CHECK(!got);
}

TEST_CASE("image: a missing picture arrives when the server has recovered") {
    // The longest delay after an outage of twenty minutes. Networks with a login page answer with that.
    for (const auto& [trouble, patience] :
         {std::pair{"503 Service Unavailable", 10}, {"200 OK", 10}, {"404 Not Found", 240}}) {
        CAPTURE(trouble);
        Pictures server;
        Driver d;
        // Goes second by second and lets the jobs finish after each, so that a long wait does not
        // run ahead of the server's answers.
        const auto wait = [&d](int seconds) {
            for (; seconds > 0; --seconds) {
                d.run(1);
                d.until([] { return !pendingJobs(); });
            }
        };
        server.trouble = trouble;
        std::vector<Ref<RemotePicture>> seen;
        for (const char* url : {"/4.png", "/14.png", "/none1.png"}) {
            seen.push_back(
                d.stage.add(make<RemotePicture>(RemotePicture::Fit{.otherwise = "DefaultTamlingBack"})));
            seen.back()->load(url);
        }
        // The three show the fallback picture at first. It is 260 pixels wide, so the widths 5 and
        // 15 below can only come from the server.
        d.until([&] { return seen[0]->bitmap() && seen[1]->bitmap() && seen[2]->bitmap(); });
        wait(1200);
        server.trouble = nullptr;
        d.until([&] { return seen[0]->bitmap()->width() == 5 && seen[1]->bitmap()->width() == 15; },
                patience);
        CHECK(seen[0]->count() == 1);

        // A picture that never existed is asked for less and less often, and not at all without an owner.
        const int before = server.asked["/none1.png"];
        wait(600);
        const int after = server.asked["/none1.png"];
        CHECK(after > before);
        // At most 7 requests in 600 seconds, so on average more than 85 seconds lie between them.
        CHECK(after < before + 8);
        // Both the vector and the stage hold the pictures; both must let go before the requests
        // have no owner.
        seen.clear();
        d.stage.removeAll();
        wait(1200);
        CHECK(server.asked["/none1.png"] == after);
    }
}

TEST_CASE("image: requests of destroyed owners delay nobody") {
    Pictures server;
    Driver d;
    auto zone = make<Container>();
    for (int i = 100; i < 200; ++i)
        AssetRetriever::getImageAsset("/slow" + std::to_string(i) + ".png", zone.get(), [] {});
    // Drops the only reference to the owner while most of its 100 requests still wait.
    zone = nullptr;
    for (const char* url : {"/1.png", "/slow199.png"}) {  // dropped requests can be made again
        bool come = false;
        AssetRetriever::getImageAsset(url, d.app.get(), [&](Ref<const Bitmap> b) { come = bool(b); });
        CHECK(d.until([&] { return come; }));
    }
    // 101 different addresses were asked for in all. Fewer than 20 reaching the server shows that
    // the waiting ones were dropped, not worked off.
    CHECK(server.asked.size() < 20);  // some had started already
}

TEST_CASE("image: a missing picture is asked for again when nobody waited for it meanwhile") {
    Pictures server;
    Driver d;
    server.trouble = "404 Not Found";
    const auto ask = [&](const std::string& url) {
        // Not put on a stage, so the returned reference is what keeps the holder alive.
        const auto seen = make<RemotePicture>();
        seen->load(url);
        return seen;
    };
    auto seen = ask("/4.png");
    d.until([] { return !pendingJobs(); });
    // Its turn comes only when others have been loaded: by then its screen has closed.
    std::vector<Ref<RemotePicture>> others;
    d.run(29);
    // These 40 slow requests fill the queue just before the retry of /4.png, which then has to
    // wait behind them while its holder is released.
    for (int i = 100; i < 140; ++i) others.push_back(ask("/slow" + std::to_string(i) + ".png"));
    d.run(1.5);
    seen = nullptr;
    d.until([] { return !pendingJobs(); });
    server.trouble = nullptr;
    // The retry that found no owner must leave the address open to a new request.
    seen = ask("/4.png");
    CHECK(d.until([&] { return bool(seen->bitmap()); }, 240));
}

TEST_CASE("image: unused ones are freed when memory is short, the longest unused first") {
    Pictures server;
    Driver d;
    const auto ask = [&](const std::string& url) {
        Ref<const Bitmap> got;
        AssetRetriever::getImageAsset(url, d.app.get(), [&](Ref<const Bitmap> b) { got = b; });
        d.until([&] { return bool(got); });
        return got;
    };
    const Ref<const Bitmap> held = ask("/800.png");
    // 802 x 802 pixels of 4 bytes are about 2.6 MB. The results are dropped at once, so these
    // eleven are unused, while held keeps /800.png in use although it is the oldest.
    for (int side = 801; side < 812; ++side) ask("/" + std::to_string(side) + ".png");  // 2.6 MB each
    CHECK(AssetRetriever::loaded("/800.png") == held);
    CHECK(!AssetRetriever::loaded("/801.png"));
    CHECK(AssetRetriever::loaded("/811.png"));
    // 2001 x 2001 pixels take about 16 MB, as much as six of the others.
    ask("/2000.png");  // a very large picture must not push out all others
    CHECK(!AssetRetriever::loaded("/2000.png"));
    CHECK(AssetRetriever::loaded("/811.png"));
    // Their files are still on the disk.
    for (const char* url : {"/801.png", "/2000.png"}) {
        CHECK(ask(url));
        // Still one request: the second answer came from the disk.
        CHECK(server.asked[url] == 1);
    }
}

TEST_CASE("image: whoever asks again for what only they hold still has it") {
    Pictures server;
    Driver d;
    // The local reference ends with the call, which leaves the callback as the sign's only owner.
    // The caller gets a weak reference so as not to keep sign and picture alive itself.
    const auto ask = [&] {  // its callback holds the picture
        const auto sign = make<Picture>();
        AssetRetriever::getImageAsset("/2000.png", d.app.get(),
                                      [sign](Ref<const Bitmap> b) { sign->bitmap = std::move(b); });
        return Weak(sign.get());
    };
    for (int i = 0; i < 2; ++i) {
        const auto sign = ask();
        // Reading through the weak reference relies on the callback being kept after it has run.
        // In the second round the picture's holder is the first callback, of the same owner.
        CHECK(d.until([&] { return sign.get()->bitmap != nullptr; }));
    }
}

TEST_CASE("image: what is no picture is not kept") {
    Pictures server;
    Driver d;
    const auto seen = d.stage.add(make<RemotePicture>());
    seen->load("/text1.png");
    d.until(
        [&] {
            // The handler may be adding to the map at this moment, and the [] below can insert as
            // well.
            const std::lock_guard lock(server.m);
            return server.asked["/text1.png"] == 2;
        },
        60);
}

TEST_CASE("image: stays in its place, at the largest allowed size") {
    Pictures server;
    Driver d;
    using Fit = RemotePicture::Fit;
    struct Row {
        Fit fit;
        const char* url;
        Rect place;
    };
    // The place is relative to the anchor at, by default the middle: 75 pixels start at -37.
    // Limits shrink and keep the proportions, so 100 x 100 within 50 x 30 becomes 30 x 30, but
    // they do not enlarge: 40 stays 40 within 50. A fixed width and height are taken as they are,
    // here 36 x 37 for a square picture. Mirroring does not move the place.
    const Row rows[] = {{{}, "/74.png", {-37, -37, 75, 75}},
                        {{.at = {0, 0}}, "/74.png", {0, 0, 75, 75}},
                        {{.at = {0.5f, 1}, .maxWidth = 50}, "/99.png", {-25, -50, 50, 50}},
                        {{.maxWidth = 50, .maxHeight = 30}, "/99.png", {-15, -15, 30, 30}},
                        {{.maxWidth = 50, .maxHeight = 50}, "/39.png", {-20, -20, 40, 40}},
                        {{.at = {0, 0}, .width = 36, .height = 37}, "/99.png", {0, 0, 36, 37}},
                        {{.at = {0, 0}, .mirrored = true}, "/39.png", {0, 0, 40, 40}},
                        {{.at = {0, 0}, .otherwise = "DefaultTamlingBack"}, "/none2.png", {0, 0, 260, 260}},
                        {{}, "/none2.png", {}}};
    for (const Row& r : rows) {
        CAPTURE(r.url);
        auto p = make<RemotePicture>(r.fit);
        bool settled = false;
        // Added before the load, which may settle within the call when the picture is in memory
        // already, as /99.png can be in later rows.
        p->settled.add(p.get(), [&] { settled = true; });
        p->load(r.url);
        d.until([&] { return settled; });
        const Rect b = p->localBounds();
        CHECK(b.x == r.place.x);
        CHECK(b.y == r.place.y);
        CHECK(b.w == doctest::Approx(r.place.w));
        CHECK(b.h == doctest::Approx(r.place.h));
        // An empty address clears the holder, and the fallback picture goes too.
        p->load("");
        CHECK(p->localBounds().empty());
    }
}

TEST_CASE("image: a large screen loads the double size where there is one") {
    Pictures server;
    Driver d;
    const struct {
        const char* path;
        bool large;
        int width, finer;
        std::vector<std::string> asked;
    } all[] = {
        {"/both/7.png", true, 4, 8, {"/both/7@2x.png"}},
        {"/both/9.png", false, 10, 0, {"/both/9.png"}},
        {"/other/7.png", true, 8, 0, {"/other/7.png"}},
        {"/single7.png", true, 8, 0, {"/single7@2x.png", "/single7.png"}},
        {"/both/none3.png", true, 0, 0, {"/both/none3@2x.png", "/both/none3.png"}},
        {"/both/7", true, 8, 0, {"/both/7"}},
    };
    // Beginnings of paths for which the double size is tried first; /other/ is not among them.
    AssetRetriever::doubleSize = {"/both/", "/single"};
    for (const auto& one : all) {
        CAPTURE(one.path);
        device().screenHeight = one.large ? 1080 : 0;
        d.run(0.5);
        server.asked.clear();
        bool answered = false;
        Ref<const Bitmap> got;
        const auto eye = make<Container>();  // destroyed owners hear of no other size
        AssetRetriever::getImageAsset(one.path, eye.get(), [&](Ref<const Bitmap> b) {
            got = b;
            answered = true;
        });
        d.until([&] { return answered; });
        CHECK((got ? got->width() : 0) == one.width);
        CHECK((got && got->finer() ? got->finer()->width() : 0) == one.finer);
        // Compared before the [] below, which would add absent paths. Equal size and a count of 1
        // for each prove that nothing else was requested.
        CHECK(server.asked.size() == one.asked.size());
        for (const auto& path : one.asked) CHECK(server.asked[path] == 1);
    }

    // The window moves to a large screen, and back.
    device().screenHeight = 0;
    d.run(0.5);
    const auto seen = d.stage.add(make<RemotePicture>());
    seen->load("/both/19.png");
    d.until([&] { return bool(seen->bitmap()); });
    seen->scaleX = seen->scaleY = 2;
    device().screenHeight = 1080;
    // The finer picture arrives without another load, for a holder that is already showing the
    // normal one.
    CHECK(d.until([&] { return seen->bitmap()->finer(); }));
    // A weak reference, so that the test itself does not keep the finer picture alive when the
    // screen is small again.
    const Weak<const Bitmap> fine(seen->bitmap()->finer());
    d.step(0.03);
    device().screenHeight = 0;
    d.step(0.03);
    CHECK(!fine);
    device().screenHeight = 1080;
    CHECK(d.until([&] { return seen->bitmap()->finer(); }));
    // The device and the list are shared by the whole program, so both are put back for the tests
    // that follow.
    device().screenHeight = 0;
    AssetRetriever::doubleSize.clear();
}
