#include "platform/draw/library.h"
#include "driver.h"
#include "platform/base/log.h"
#include "test.h"

static std::string number(uint32_t v) { return {char(v >> 24), char(v >> 16), char(v >> 8), char(v)}; }
// Inserts a chunk after the header of a PNG.
static std::string withChunk(std::string png, const std::string& kind, const std::string& content) {
    uint32_t crc = ~0u;
    for (char c : kind + content) {
        crc ^= uint8_t(c);
        for (int i = 0; i < 8; ++i) crc = crc >> 1 ^ (crc & 1 ? 0xedb88320u : 0);
    }
    return png.insert(33, number(uint32_t(content.size())) + kind + content + number(~crc));
}

TEST_CASE("picture: pixels survive files and bytes") {
    const auto p = picture("DefaultTamlingBack");
    const std::string png = p->png();
    CHECK(decodePicture(png)->straight() == p->straight());
    auto again = make<Bitmap>(p->width(), p->height());
    again->setStraight(p->straight());
    CHECK(again->straight() == p->straight());
    again->setStraight("\x7f\x01");  // half a pixel is ignored
    CHECK(again->straight() == p->straight());
}

TEST_CASE("picture: ignores the gamma of a file") {
    auto map = make<Bitmap>(3, 2, 0xff336699);
    const std::string png = withChunk(map->png(), "gAMA", number(100000));
    const auto b = decodePicture(png);
    REQUIRE(b);
    CHECK(b->pixel(1, 1) == Color(0xff336699));
}

TEST_CASE("picture: refuses broken files and absurd sizes") {
    const std::string png = picture("DefaultTamlingBack")->png(), jpg = fileText("tests/platform/test.jpg");
    CHECK(decodePicture(jpg));
    for (const std::string& file : {png, jpg})
        for (size_t cut : {size_t(0), size_t(7), size_t(30), size_t(300), file.size() / 2, file.size() - 40})
            CHECK_FALSE(decodePicture(file.substr(0, cut)));
    std::string huge = png;  // claims two billion pixels a side
    for (size_t i = 16; i < 24; ++i) huge[i] = 0x7f;
    CHECK_FALSE(decodePicture(huge));
    std::string spoilt = png;
    spoilt[png.size() / 2] ^= 0x55;
    CHECK_FALSE(decodePicture(spoilt));
}

TEST_CASE("picture: is decoded in the background, and a broken one is reported") {
    Driver d;
    struct Screen : Object {
        std::string log;
    };
    auto s = make<Screen>();
    onLogLine(s.get(), [s = s.get()](std::string_view l) { s->log += l; });
    int done = 0;
    Ref<Bitmap> good, bad = make<Bitmap>(1, 1);
    decodePicture(s.get(), picture("IconXP")->png(), "xp.png", [&](Ref<Bitmap> b) { good = b, ++done; });
    decodePicture(s.get(), "<html>Not found</html>", "gone.png", [&](Ref<Bitmap> b) { bad = b, ++done; });
    CHECK(done == 0);
    d.until([&] { return done == 2; });
    CHECK(good->straight() == picture("IconXP")->straight());
    CHECK_FALSE(bad);
    CHECK(s->log.find("gone.png") != std::string::npos);
    CHECK(s->log.find("xp.png") == std::string::npos);
}

TEST_CASE("picture: is found by the last part of its name, and a missing one is red") {
    CHECK(picture("assets.ui::ButtonBGLightBlue") == picture("ButtonBGLightBlue"));
    CHECK(picture("assets.ui.XP_BAR_BG_2X")->width() == 2 * picture("XPBarBG")->width());
    CHECK(slices("ButtonBGLightBlue").row == 7);
    CHECK(stretched("ButtonBGLightBlue", 5, 90)->width() == picture("ButtonBGLightBlue")->width());
    const auto none = picture("NoSuchThing");
    CHECK(none->width() == 20);
    CHECK(none->pixel(3, 3) == Color(0xffff0000));
    CHECK(picture("NoSuchThing") != none);  // a copy each time, because callers may draw on it
    CHECK(picture("display.ttf")->pixel(3, 3) == Color(0xffffff00));
}

TEST_CASE("picture: every embedded one can be decoded, also in double size, with a valid row and column") {
    Bitmap::useFiner = true;
    for (auto name : pictureNames()) {
        const auto b = picture(name);
        const Slices s = slices(name);
        CAPTURE(name);
        CHECK((b->width() != 20 || b->pixel(0, 0) != Color(0xffffff00)));
        CHECK((s.row >= 0 && s.row < b->height() && s.column >= 0 && s.column < b->width()));
        REQUIRE(b->finer());
        CHECK(b->finer()->width() == 2 * b->width());
        CHECK(b->finer()->height() == 2 * b->height());
    }
    Bitmap::useFiner = false;
    forgetPictures();
}
