#include "platform/draw/library.h"
#include "test.h"

TEST_CASE("bitmap: copies are clipped, stretched and turned exactly") {
    auto from = make<Bitmap>(4, 3);
    for (int y = 0; y < 3; ++y)
        for (int x = 0; x < 4; ++x) from->fill({x, y, 1, 1}, Color(0xff000000u | uint32_t(x * 16 + y)));
    auto to = make<Bitmap>(6, 6, 0xffffffff);
    to->set(*from, {2, 1, 9, 9}, -1, 4);  // partly outside on both sides
    CHECK(to->pixel(0, 4) == Color(0xff000031));
    CHECK(to->pixel(1, 4) == Color(0xffffffff));
    to->put(*from, {-5, -5, 40, 40}, 100, 0);

    auto nine = make<Bitmap>(10, 8);
    nine->nineSlice(*from, 1, 2, {0, 0, 10, 8});
    CHECK(nine->pixel(1, 0) == from->pixel(1, 0));
    CHECK(nine->pixel(5, 5) == from->pixel(2, 1));
    CHECK(nine->pixel(9, 7) == from->pixel(3, 2));

    auto f = from->clone();
    f->flip(Bitmap::Flip::LeftRight, 2, 3);  // each half in itself
    CHECK(f->pixel(0, 0) == from->pixel(1, 0));
    CHECK(f->pixel(3, 2) == from->pixel(2, 2));
    f->flip(Bitmap::Flip::UpsideDown);
    CHECK(f->pixel(0, 2) == from->pixel(1, 0));
    make<Bitmap>(0, -3)->draw(*from, {.matrix = Matrix::scale(0, 0)});  // nothing to see, nothing breaks
}

TEST_CASE("bitmap: dissolving takes every pixel once, the same ones for a seed") {
    auto a = make<Bitmap>(37, 21, 0xff102030), b = a->clone();
    auto left = [](const Bitmap& p) {
        int n = 0;
        for (int i = 0; i < 37 * 21; ++i) n += p.pixel(i % 37, i / 37).argb != 0;
        return n;
    };
    a->dissolve(5, 0, 0.5f);
    CHECK(std::abs(left(*a) - 37 * 21 / 2) <= 1);
    b->dissolve(5, 0, 0.25f);
    b->dissolve(5, 0.25f, 0.5f);
    CHECK(a->straight() == b->straight());
    a->dissolve(5, 0.5f, 1);
    CHECK(left(*a) == 0);
}

TEST_CASE("bitmap: pictures survive their way through files, broken ones are refused") {
    auto p = picture("DefaultTamlingBack");
    const std::string png = p->png();
    CHECK(decodePicture(png.data(), png.size())->straight() == p->straight());
    for (size_t cut : {0, 7, 30, 500}) CHECK_FALSE(decodePicture(png.data(), cut));
    std::string huge = png;
    for (size_t i = 16; i < 24; ++i) huge[i] = 0x7f;  // claims two billion pixels a side
    CHECK_FALSE(decodePicture(huge.data(), huge.size()));
    auto again = make<Bitmap>(p->width(), p->height());
    again->setStraight(p->straight());
    CHECK(again->straight() == p->straight());
}

TEST_CASE("picture: found by its last word; what nobody drew is red") {
    CHECK(picture("assets.ui::ButtonBGLightBlue") == picture("ButtonBGLightBlue"));
    CHECK(slices("ButtonBGLightBlue").row == 7);
    CHECK(stretched("ButtonBGLightBlue", 5, 90)->width() == picture("ButtonBGLightBlue")->width());
    auto none = picture("NoSuchThing");
    CHECK(none->width() == 20);
    CHECK(none->pixel(3, 3) == Color(0xffff0000));
}
