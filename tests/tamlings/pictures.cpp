/*
 * Checks how pictures for a fight are loaded, given up, kept and placed. Where ordinary files will
 * do, Play runs the game; where a download has to stall at an exact point, a Peer answers by hand
 * and a Driver advances the game. A handler blocked in line.read() keeps its connection open,
 * which is how the cases hold a download unfinished for as long as they need.
 */
#include <future>
#include "core/managers/AssetRetriever.h"
#include "peer.h"
#include "popup.h"
#include "tamlings/battle/PictureBatch.h"
#include "tamlings/battle/effects/EffectPictures.h"
#include "tamlings/battle/hud/TamlingsLoadScreen.h"

TEST_CASE("fight: two creatures of the same species do not block the loading") {
    Play play;
    const auto pictures = make<battle::PictureBatch>();
    // Each path is added twice. The batch must count the repeated ones as finished too, or done()
    // would stay false forever.
    for (const char* path : {"acornick_avatar", "acornick_back", "acornick_avatar", "acornick_back"})
        pictures->add("/game/assets/tamlings/" + std::string(path) + ".png", 1000);
    pictures->start();
    play.run(2);
    CHECK(pictures->done());
}

TEST_CASE("fight: the loading bar also fills while a picture is on its way") {
    const Peer slow([](const Peer::Line& line) {
        line.request();
        line.write("HTTP/1.1 200 OK\r\nContent-Length: 1000\r\n\r\n" + std::string(500, ' '));
        line.read();  // waits until the game hangs up
    });
    Driver d;
    const auto pictures = make<battle::PictureBatch>();
    // Progress follows the length the server announces, not the size given here: 500 of 1000 bytes
    // make 0.5, while 500 of 600'000 would hardly show.
    pictures->add("http://127.0.0.1:" + std::to_string(slow.port) + "/half.png", 600'000);
    pictures->start();
    CHECK(d.until([&] { return pictures->progress() == 0.5f; }));
    CHECK(core::AssetRetriever::arriving() == 500);
    // 22 seconds of silence are tolerated, 27 are not. After that the batch is done even though
    // half the picture is missing.
    d.run(22);
    CHECK_FALSE(pictures->done());  // mobile lines pause
    d.run(5);
    CHECK(pictures->done());
}

TEST_CASE("fight: a picture that comes too slowly for the loading screen is given up") {
    // Fulfilled when the game hangs up. Declared before the Peer whose handler uses it, so it is
    // destroyed after it.
    std::promise<void> over;
    const Peer slow([&](const Peer::Line& line) {
        line.request();
        line.write("HTTP/1.1 200 OK\r\nContent-Length: 1000\r\n\r\n" + std::string(100, ' '));
        line.read();  // waits until the game hangs up
        over.set_value();
    });
    Driver d;
    core::GameGlobals::cdnURL = slow.url("");
    const auto earlier = make<Container>();  // a busy machine may need longer than the screen waits
    // The download is under way before the screen exists, so the screen has to give up a transfer
    // that it did not begin.
    core::AssetRetriever::getImageAsset("/game/assets/loading-screens/zir.jpg", earlier.get(), [](auto) {});
    CHECK(d.until([] { return core::AssetRetriever::arriving() == 100; }));
    d.stage.add(make<battle::TamlingsLoadScreen>(battle::TamlingsLoadScreen::ZIR_SCREEN,
                                                 make<battle::PictureBatch>()));
    d.run(1);
    // The limit turns a connection that is never closed into a failed check instead of an endless
    // wait.
    CHECK(over.get_future().wait_for(std::chrono::seconds(20)) == std::future_status::ready);
}

TEST_CASE("fight: the loading screen's picture is also given up while it waits for others") {
    // Twelve handlers are blocked at the same time, so these are shared between threads.
    std::atomic<int> asked{0};
    std::atomic<bool> late{false};
    const Peer slow([&](const Peer::Line& line) {
        // Set before the count goes up: once the test sees 13, a request for the screen's picture
        // would already show in late.
        if (line.request().find("/loading-screens/") != std::string::npos) late = true;
        ++asked;
        line.read();  // waits until the game hangs up
    });
    Driver d;
    core::GameGlobals::cdnURL = slow.url("");
    const auto land = make<Container>();
    // These take up every slot, so whatever the loading screen wants has to queue.
    for (int i = 0; i < 12; ++i)  // as many as come at a time
        core::AssetRetriever::getImageAsset("/" + std::to_string(i) + ".png", land.get(), [](auto) {});
    CHECK(d.until([&] { return asked == 12; }));
    const auto pictures = make<battle::PictureBatch>();
    pictures->add("/background.jpg", 1000);
    d.stage.add(make<battle::TamlingsLoadScreen>(battle::TamlingsLoadScreen::FIGHT_SCREEN, pictures));
    d.run(1);
    // Frees one slot. The thirteenth request must then be for the background, as the screen's own
    // picture was dropped while still queued.
    core::AssetRetriever::giveUp("/0.png");
    CHECK(d.until([&] { return asked == 13; }));
    CHECK_FALSE(late);
}

TEST_CASE("fight: the background remains after the loading screen has gone") {
    Play play;
    const std::string background = "/game/assets/backgrounds/Forest_1.jpg";
    const auto pictures = make<battle::PictureBatch>();
    pictures->add(background, 1000);
    pictures->start();
    REQUIRE(play.until([&] { return pictures->done(); }));
    // The extra half second proves that the picture stays loaded, not merely that it arrived.
    play.run(0.5);
    CHECK(core::AssetRetriever::loaded(background));
}

TEST_CASE("fight: the pictures of moves are downloaded once for all fights") {
    Play play;
    // The first pass downloads; after it the server refuses this path, so the second pass can
    // succeed only with what was kept.
    for (const bool again : {false, true}) {
        CAPTURE(again);
        const auto pictures = make<battle::EffectPictures>();
        pictures->load(play.box.url + G::effectBasePath + "cast_fire/", "1",
                       Value::list({"CastFlameSheet.png"}));
        pictures->unpack();
        CHECK(play.until([&] { return !pictures->loading() && !pictures->unpacking(); }));
        CHECK(pictures->getAsset("CastFlameSheet")->width() > 20);  // no red square
        play.box.misbehave(G::effectBasePath, {.refuse = true});
    }
}

TEST_CASE("fight: pictures of moves that may have any size are shown whole, where they belong") {
    using battle::Kind;
    // The sheet is declared as 150 by 132 but is really 300 by 500, and the real size must win.
    // The rock is centered, so it starts at -150, -250. The jet keeps that height but begins at x
    // 0. The flame has five frames, each 500 / 5 = 100 high, and stands on the origin, which gives
    // y -100.
    static constexpr Kind rock = Kind("Sheet", 150, 132).whole(), jet = Kind(rock).leftEnd(),
                          flame = Kind(rock).frames("0-4", 1).foot();
    for (auto& [kind, place] : {std::pair{&rock, Rect{-150, -250, 300, 500}},
                                {&jet, Rect{0, -250, 300, 500}},
                                {&flame, Rect{-150, -100, 300, 100}}}) {
        const auto pictures = make<battle::EffectPictures>();
        pictures->all["Sheet"] = make<Bitmap>(300, 500);
        const Rect shown = pictures->of(*kind, false)->place();
        CHECK(std::tuple(shown.x, shown.y, shown.w, shown.h) ==
              std::tuple(place.x, place.y, place.w, place.h));
    }
}
