#include "driver.h"
#include <chrono>
#include "peer.h"
#include "platform/net/http.h"
#include "sandbox.h"
#include "test.h"

namespace {

// Moves by chance and by time.
struct Swarm : Container {
    Swarm() {
        for (int i = 0; i < 60; ++i) {
            auto b = add(make<Box>(20.f, 12.f, Color(dice().next() | 0xff000000)));
            b->x = float(dice().real(0, 600));
            b->y = float(dice().real(0, 400));
            wander(b.get());
        }
        every(this, 0.21, [this] { at(dice().whole(0, 59))->alpha = float(dice().real()); });
        app().frame.add(this, [this](float dt) { at(0)->rotation += 90 * dt; });
    }
    Script wander(Box* b) {
        for (;;) {
            co_await tween(b, dice().real(0.2, 0.9),
                           {.x = float(dice().real(0, 600)), .rotation = float(dice().real(0, 360))},
                           {.ease = Ease(dice().whole(0, int(Ease::BounceInOut)))});
            co_await seconds(dice().real(0, 0.1));
        }
    }
};

}  // namespace

TEST_CASE("driver: the same test gives the same pictures") {
    std::vector<uint32_t> first;
    for (int round = 0; round < 2; ++round) {
        Driver d(640, 480);
        if (round) d.app->step(0.123);  // start the clock at another time
        d.stage.add(make<Swarm>());
        d.run(10);
        if (round) d.shot("swarm");
        const Bitmap& b = d.stage.screen();
        std::vector<uint32_t> now;
        for (int y = 0; y < b.height(); ++y)
            now.insert(now.end(), b.pixels() + y * b.stride(), b.pixels() + y * b.stride() + b.width());
        if (!round)
            first = std::move(now);
        else
            CHECK(now == first);
    }
}

TEST_CASE("driver: clicks only what the player could click") {
    Driver d;
    std::string told;
    auto button = d.stage.add(make<Container>());
    button->add(make<Box>(120.f, 40.f, Color(0xff3060c0)));
    button->add(make<Label>("Okay"));
    button->x = 300;
    button->hand = true;
    button->pointerChildren = false;
    button->on(Click, button.get(), [&] { told += "okay "; });
    auto field = d.stage.add(make<InputField>(200.f, TextStyle{}));
    field->name = "name";
    field->y = 200;
    auto cover = d.stage.add(make<Box>(2000.f, 2000.f, Color(0x80000000)));  // blocks the pointer for a while
    after(cover.get(), 0.7, [&, c = cover.get()] {
        told += "free ";
        c->removeFromParent();
    });
    cover = nullptr;
    d.click("Okay");
    CHECK(told == "free okay ");
    d.click("name");
    d.type("Zoë");
    CHECK(d.shows("Zoë"));
    d.key(Key::Backspace);
    CHECK(field->text() == "Zo");
    CHECK_FALSE(d.shows("Cancel"));
}

TEST_CASE("driver: network and jobs get the time that they need, and no more") {
    Driver d;
    Peer slow([](const Peer::Line& l) {
        l.read();
        l.pause(200);
        l.write("HTTP/1.1 200 OK\r\nContent-Length: 2\r\n\r\nhi");
    });
    std::string body;
    const auto start = std::chrono::steady_clock::now();
    const double gameStart = gameTime();
    httpGet(&d.stage, slow.url(), [&](HttpReply& r) { body = r.body; });
    CHECK(d.until([&] { return !body.empty(); }));
    CHECK(body == "hi");
    CHECK(gameTime() - gameStart < 1);  // so the game's own time-outs would not have run out
    body.clear();
    inBackground(
        &d.stage, [] { return std::string("done"); }, [&](std::string s) { body = s; });
    CHECK(d.until([&] { return body == "done"; }));
    bool rung = false;
    after(&d.stage, 15, [&] { rung = true; });
    CHECK(d.until([&] { return rung; }));
    CHECK(std::chrono::steady_clock::now() - start < std::chrono::seconds(15));
}

TEST_CASE("driver: gives up after a while" * doctest::should_fail()) {
    Driver d;
    d.click("Nobody");
}

TEST_CASE("driver: time goes on while requests wait for free connections") {
    Sandbox box;
    Driver d;
    box.misbehave("/", {.delay = 1});
    int answers = 0;
    for (int i = 0; i <= connectionsToServer; ++i)
        httpGet(d.app.get(), box.url + "/game/assets/effects_manifest.json", [&](HttpReply&) { ++answers; });
    CHECK(d.until([&] { return answers > connectionsToServer; }));
}
