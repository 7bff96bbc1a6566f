#include "core/display/FlipCard.h"
#include "core/display/Panel.h"
#include "core/utils/BitmapUtils.h"
#include "core/utils/format.h"
#include "driver.h"
#include "peer.h"
#include "test.h"

using namespace core;

TEST_CASE("toolkit: formats numbers and times") {
    const std::pair<int64_t, const char*> numbers[] = {
        {0, "0"}, {999, "999"}, {1000, "1,000"}, {12345, "12,345"}, {-100, "-100"}, {-1234567, "-1,234,567"}};
    for (auto& [n, text] : numbers) CHECK(formatNumber(n) == text);
    struct Row {
        int64_t seconds;
        const char *clock, *words;
    };
    for (const Row& r : {Row{-5, "0:00", "0s"}, Row{13, "0:13", "13s"}, Row{252, "4:12", "4m 12s"},
                         Row{3725, "1:02:05", "1h 2m"}, Row{180000, "50:00:00", "2d 2h"}}) {
        CHECK(formatTime(r.seconds) == r.clock);
        CHECK(formatTime(r.seconds, TimeFormat::Words) == r.words);
    }
}

TEST_CASE("toolkit: text keeps its place and shrinks to fit") {
    Panel p;
    auto name = p.text("Mira", 200, 100, 20);
    const auto middle = [&] { return name->bounds().x + name->bounds().w / 2; };
    CHECK(middle() == doctest::Approx(200));
    const float free = name->bounds().h;
    name->text = "A much longer name than anybody has room for";
    name->maxWidth = 150;
    CHECK(middle() == doctest::Approx(200));
    CHECK(name->bounds().w <= 150);
    CHECK(name->bounds().h < free);
    name->text = "Mira";
    CHECK(name->bounds().h == free);  // as high as before

    name->maxWidth = 44;
    for (const char* number : {"999,999,999", "x99999999"}) {  // a cut one would be a wrong one
        name->text = number;
        CHECK(name->bounds().w <= 44);
        CHECK(name->at(0)->shownText() == name->text);
    }

    name->cuts = true;
    name->maxWidth = 150;
    name->text = "A much longer name than anybody has room for";
    CHECK(name->bounds().w <= 150);
    CHECK(name->bounds().h == free);
    for (const float tooNarrow : {3.f, 0.1f}) {  // must not loop for ever
        name->maxWidth = tooNarrow;
        CHECK(name->bounds().h > 0);
        name->cuts ^= true;
        CHECK(name->bounds().h > 0);
    }

    auto lines = p.paragraph("Extraordinarily long", 0, 0, 100, 20);
    CHECK(lines->bounds().w == 100);
    const float two = lines->bounds().h;
    lines->text = "Extraordinarilyextraordinarily long";  // words are not broken
    CHECK(lines->bounds().h < two);
    lines->text = "小雨小雨小雨小雨小雨小雨";  // without spaces, lines may break anywhere
    CHECK(lines->bounds().h >= two * 0.9f);
    lines->maxHeight = 20;
    CHECK(lines->bounds().h <= 20);
}

TEST_CASE("toolkit: colours grey pictures") {
    auto grey = make<Bitmap>(3, 1);  // grey, white, transparent
    grey->fill({0, 0, 1, 1}, 0xff808080);
    grey->fill({1, 0, 1, 1}, 0xffffffff);
    const auto tinted = [&](Color c, float strength) {
        auto b = grey->clone();
        b->colorTransform({0, 0, 3, 1}, tintGreyscale(c, strength));
        return std::array{b->pixel(0, 0).argb, b->pixel(1, 0).argb, b->pixel(2, 0).argb};
    };
    CHECK(tinted(0xffffffff, 1) == std::array<uint32_t, 3>{0xff808080, 0xffffffff, 0});
    CHECK(tinted(0xff000000, 0) == std::array<uint32_t, 3>{0xff808080, 0xffffffff, 0});
    CHECK(tinted(0xff000000, 1) == std::array<uint32_t, 3>{0xff000000, 0xff000000, 0});
    CHECK(tinted(0xffff9900, 1)[1] == 0xffff9900);
    auto b = grey->clone();
    tintGreyscaleOverlay(*b, 0xffff9900);
    CHECK((b->pixel(0, 0).argb >> 16 & 255) >= 253);
    CHECK(b->pixel(1, 0).argb == 0xffffffff);
    CHECK(b->pixel(2, 0).argb == 0);
}

TEST_CASE("toolkit: a card appears even if its server is busy, and turns over and back") {
    std::atomic<int> busy = 4;  // a picture is given up for a while after as many attempts
    Peer server([&](const Peer::Line& line) {
        const bool back = line.read().find("_back") != std::string::npos;
        if (back && busy-- > 0) return line.write("HTTP/1.1 503 Busy\r\nContent-Length: 0\r\n\r\n");
        auto b = make<Bitmap>(100, 60, back ? 0xff0000ff : 0xffff0000);
        if (back) b->fill({0, 0, 50, 60}, 0xff00ff00);  // the left half is green
        const std::string png = b->png();
        line.write("HTTP/1.1 200 OK\r\nConnection: close\r\nContent-Length: " + std::to_string(png.size()) +
                   "\r\n\r\n" + png);
    });
    Driver d;
    auto card = d.stage.add(make<FlipCard>(server.url("/1.png"), server.url("/1_back.png")));
    card->x = 200;
    card->y = 200;
    const auto at = [&](int x) {
        d.stage.render();
        return d.stage.screen().pixel(x, 200).argb;
    };
    d.until([&] { return at(170) == 0xffff0000; });
    d.click(Point{200, 200});
    CHECK(card->flipping());
    d.run(0.5);
    CHECK(!card->flipping());
    CHECK(at(170) == 0xff00ff00);  // not mirrored
    CHECK(at(230) == 0xff0000ff);
    d.click(Point{200, 200});
    d.run(0.1);
    d.click(Point{200, 200});  // a click during the turn
    d.click(Point{200, 200});
    d.run(0.5);
    CHECK(card->turn == -720);
    CHECK(at(170) == 0xffff0000);
}
