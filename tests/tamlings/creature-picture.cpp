/*
 * Checks how creature sprites load, scale, breathe, blink and fade, down to single pixels.
 * Pictures runs a small HTTP server that draws its images from words in the request, so a test
 * picks an image, a delay or a failure by the path it gives the creature. The tests of size,
 * breathing, fading and the pack's box need no server: they hand a bitmap straight to the sprite
 * and move time on with pass().
 */
#include <set>
#include "core/data/GameGlobals.h"
#include "driver.h"
#include "game.h"
#include "peer.h"
#include "tamlings/display/AnimatedTamlingPackSprite.h"
#include "tamlings/display/BattleTamlingSprite.h"

namespace {

constexpr Color fur = 0xff3060c0, lid = 0xffc03060, paw = 0xff30c060;

// Draws creatures of 40 x 50: a body, eyelids, and an animation of two frames in which an arm sticks out.
std::string drawn(const std::string& request) {
    // The words are tested in order and the first match decides. A request that matches none gets
    // an empty string, which the server turns into a 404.
    const auto asks = [&](const char* word) { return request.find(word) != std::string::npos; };
    Ref<Bitmap> b;
    if (asks("_back")) {
        b = make<Bitmap>(40, 50);
        b->fill({10, 10, 20, 40}, asks("new") ? lid : fur);
    } else if (asks("_eyes")) {
        b = make<Bitmap>(40, 50);
        b->fill({14, 16, 12, 4}, lid);
    } else if (asks("_anim")) {
        // Two frames of 40 side by side. In each the arm covers columns 2 to 11 and the body
        // starts at 10, so 8 x 6 = 48 pixels stick out.
        b = make<Bitmap>(80, 50);
        b->fill({10, 10, 20, 40}, fur);
        b->fill({2, 20, 10, 6}, paw);
        b->fill({50, 10, 20, 40}, fur);
        b->fill({42, 10, 10, 6}, paw);
    }
    return b ? b->png() : "";
}

struct Pictures : Driver {
    G globals;
    Peer server{[](const Peer::Line& line) {
        const std::string request = line.read();
        // Only delays the answer: "/slow_back.png" still gets the normal body afterwards, since it
        // contains "_back" too.
        if (request.find("slow") != std::string::npos) line.pause(300);
        const std::string png = request.find("missing") != std::string::npos ? "" : drawn(request);
        line.write("HTTP/1.1 " + std::string(png.empty() ? "404 None" : "200 OK") +
                   "\r\nConnection: close\r\nContent-Length: " + std::to_string(png.size()) + "\r\n\r\n" +
                   png);
    }};
    Pictures() : Driver(100, 100) {
        core::GameGlobals::cdnURL = server.url("");
        G::animateTamlings = true;
    }
    template <class Sprite>
    Ref<Sprite> stand(const Ref<Sprite>& s) {
        // The sprite's origin is the middle of its feet, so a picture of 40 x 50 covers the screen
        // from (30, 30) to (70, 80).
        s->x = 50;
        s->y = 80;
        return stage.add(s);
    }
    void loaded() {
        until([] { return pendingJobs() == 0; });
    }
};

}  // namespace

TEST_CASE("creature pictures: a colour covers exactly the creature's pixels") {
    Pictures show;
    auto creature = make<Tamling>();
    creature->spriteBack = "/ram_back.png";
    auto s = show.stand(make<BattleTamlingSprite>());
    // With the shift of -100 this white box covers the whole stage of 100 x 100, so any black
    // pixel was cut away by the mask.
    s->maskedLayer->add(make<Box>(200.f, 200.f, Color(0xffffffff)))->x = -100;
    s->maskedLayer->at(0)->y = -100;
    s->pauseBreathing();
    s->init(creature);
    show.loaded();
    int blinks = 0;
    std::set<int> outlines;
    for (int frame = 0; frame < 400; ++frame) {
        show.run(1. / 30);
        // Picture and screen pixels match one to one only at scale 1, so it is set again after
        // each run and before the drawing.
        s->scaleX = s->scaleY = 1;
        show.stage.render();
        int seen = 0, wrong = 0;
        const Bitmap& now = *s->bitmap->bitmap;
        for (int y = 0; y < 50; ++y)
            for (int x = 0; x < 40; ++x) {
                const bool solid = now.pixel(x, y).argb >> 24;
                seen += solid;
                // White is expected where the creature's picture has any opacity and the black
                // background elsewhere. The offset of 30 is the picture's corner on the stage.
                wrong += show.stage.screen().pixel(30 + x, 30 + y).argb != (solid ? 0xffffffff : 0xff000000);
            }
        REQUIRE(wrong == 0);
        outlines.insert(seen);
        // (20, 18) lies inside the eyelids, which cover columns 14 to 25 and rows 16 to 19, and is
        // fur while the eyes are open.
        blinks += now.pixel(20, 18) == lid;
    }
    // The body is 20 x 40 = 800 pixels; both frames of the animation add the 48 of the arm. Any
    // other number would mean a mixed or half-drawn frame.
    CHECK(outlines == std::set{800, 800 + 8 * 6});
    CHECK(blinks > 3);
    CHECK(blinks < 40);
    s->dispose();
    show.stage.render();
    CHECK(show.stage.screen().pixel(0, 0).argb == 0xffffffff);  // without a creature nothing delays it
}

TEST_CASE("creature pictures: only the latest one is shown") {
    Pictures show;
    auto creature = make<Tamling>();
    creature->spriteBack = "/slow_back.png";
    auto s = show.stand(make<AnimatedTamlingSprite>());
    Count ready(s->mainSpriteReady);
    s->init(creature);
    // The slow picture is still on its way. Its late answer must neither replace the new one nor
    // fire the signal, and the repeated update must not count twice.
    creature->spriteBack = "/new_back.png";
    creature->signalUpdated.emit();
    creature->signalUpdated.emit();
    show.loaded();
    CHECK(ready.n == 1);
    // A point on the body below the eyes, where the new picture has the lid colour and the slow
    // one has fur.
    CHECK(s->mainSprite()->pixel(20, 40) == lid);

    creature->spriteBack = "/missing_back.png";  // its eyes are missing, too
    creature->signalUpdated.emit();
    show.loaded();
    CHECK(ready.n == 2);
    // A failed load ends with the default picture, and that counts as ready as well.
    CHECK(s->actualWidth() == picture("DefaultTamlingBack")->width());

    s->init(make<Tamling>());  // without any picture
    show.run(1);
    CHECK(ready.n == 2);
    CHECK_FALSE(s->bitmap->bitmap);
}

TEST_CASE("creature pictures: they fit, stand on the ground, and can be mirrored") {
    struct Row {
        int w, h;
        float maxHeight;
        int width, height;
        float x;
    };
    // 300 x 340 is halved to fit 170, giving 150 x 170 and x = -75. A smaller picture is not
    // enlarged, and a limit of 0 means none. For the odd width of 101, x is a whole -50 instead of
    // -50.5.
    for (const Row& r : {Row{300, 340, 170, 150, 170, -75}, Row{100, 80, 170, 100, 80, -50},
                         Row{101, 80, 0, 101, 80, -50}}) {
        auto s = make<TamlingSprite>(0.f, r.maxHeight);
        s->mainSpriteLoaded(make<Bitmap>(r.w, r.h));
        CHECK(s->actualWidth() == r.width);
        CHECK(s->actualHeight() == r.height);
        CHECK(s->bitmap->x == r.x);
        CHECK(s->bitmap->bounds().bottom() == doctest::Approx(0));
    }
}

TEST_CASE("creature pictures: breathing pauses while something else sets the scale") {
    G globals;
    auto s = make<AnimatedTamlingSprite>();
    s->mainSpriteLoaded(make<Bitmap>(40, 50));
    pass(2);
    const float before = s->scaleY;
    s->pauseBreathing();
    // The pause remembers the scale, and resuming puts it back whatever was set in between.
    CHECK(s->scaleYSnapshot == before);
    s->scaleX = s->scaleY = 3;
    pass(5);
    CHECK(s->scaleY == 3);
    s->resumeBreathing();
    CHECK(s->scaleY == before);
    float least = 9, most = 0;
    for (int i = 0; i < 100; ++i) {
        pass(0.033);
        least = std::min(least, s->scaleY);
        most = std::max(most, s->scaleY);
    }
    // doctest adds 1 to the value before it multiplies by epsilon, so the tolerance is about 0.01,
    // still well below the distance of 0.03 between the two ends.
    CHECK(least == doctest::Approx(1.01).epsilon(0.005));
    CHECK(most == doctest::Approx(1.04).epsilon(0.005));
}

TEST_CASE("creature pictures: a creature that fades in ends in its normal look") {
    G globals;
    auto s = make<AnimatedTamlingSprite>();
    // Has to be set before the picture arrives, because the arrival starts the fade.
    s->glowIn = true;
    s->mainSpriteLoaded(make<Bitmap>(40, 50));
    CHECK(s->scaleY == 0.5f);
    CHECK(s->color.addR == 255);
    CHECK(s->filters.size() == 1);
    pass(0.2);
    s->mainSpriteLoaded(make<Bitmap>(40, 50));  // another picture meanwhile
    // The second picture starts the fade from the beginning instead of going on from where it was.
    CHECK(s->scaleY == 0.5f);
    pass(0.7);
    CHECK(s->color == ColorTransform{});
    CHECK(s->filters.empty());
    s->mainSpriteLoaded(make<Bitmap>(40, 50));
    // Disposing right after a load, with no time passed, must still leave the normal colour and
    // scale.
    s->dispose();
    CHECK(s->color == ColorTransform{});
    CHECK(s->scaleY == 1);
}

TEST_CASE("creature pictures: the box of a pack rests between its hops") {
    auto box = make<AnimatedTamlingPackSprite>(10, 10);
    // Without an image, drawing a frame must add nothing.
    box->boxImageLoaded(nullptr);
    box->drawBoxFrame(2);
    CHECK(box->count() == 0);
    // 60 x 10 holds six frames of 10, numbered 0 to 5. Nothing is drawn until the delay of 0.45 is
    // over, so the box is empty at 0.4 and visible at 0.5.
    box->boxImageLoaded(make<Bitmap>(60, 10, 0xffffffff), 0.45);
    pass(0.4);
    CHECK(box->pixelBounds().empty());
    const auto frame = [&] { return static_cast<Sprite*>(box->at(0).get())->frame; };
    std::vector<int> seen;
    pass(0.1);
    for (int i = 0; i < 11; ++i, pass(0.1)) seen.push_back(frame());
    // One reading every 0.1: the box rests on frame 1 for seven of them and then hops through the
    // others.
    CHECK(seen == std::vector{0, 1, 1, 1, 1, 1, 1, 2, 3, 4, 5});
    box->stopAnimation();
    const int last = frame();
    pass(2);
    CHECK(frame() == last);
}
