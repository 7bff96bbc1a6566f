#include "platform/draw/shape.h"
#include <cmath>
#include <limits>
#include "test.h"

static Ref<Bitmap> pictureOf(DisplayObject& o, float scale = 1) {
    auto b = make<Bitmap>(100, 100);
    b->draw(o, {.matrix = Matrix::scale(scale, scale)});
    return b;
}
static int alpha(const Bitmap& b, int x, int y) { return int(b.pixel(x, y).argb >> 24); }

TEST_CASE("shape: the pointer hits only what is drawn, not the whole box") {
    struct Case {
        const char* what;
        Fn<void(Shape&)> draw;
        Point in, out;
    };
    for (const Case& c : std::vector<Case>{
             {"circle", [](Shape& s) { s.fill(0xff000000).circle(50, 50, 40); }, {50, 12}, {15, 15}},
             {"ring", [](Shape& s) { s.line(6, 0xff000000).circle(50, 50, 40); }, {50, 8}, {50, 50}},
             {"triangle",
              [](Shape& s) {
                  s.fill(0).path({{0, 0}, {90, 0}, {0, 90}}, true);
              },
              {5, 70},
              {70, 70}},
             {"one round corner",
              [](Shape& s) { s.fill(0xff000000).roundRect(0, 0, 90, 90, Corners{.topRight = 40}); },
              {2, 2},
              {88, 2}},
             {"flat corners",
              [](Shape& s) { s.fill(0xff000000).roundRect(0, 0, 90, 90, 40, 8); },
              {2, 9},
              {2, 2}},
             {"two rectangles",
              [](Shape& s) { s.fill(0xff000000).rect(0, 0, 20, 90).rect(20, 70, 70, 20); },
              {80, 80},
              {50, 40}}}) {
        auto s = make<Shape>();
        c.draw(*s);
        CAPTURE(c.what);
        CHECK(s->hits(c.in));
        CHECK_FALSE(s->hits(c.out));
        s->clear();
        CHECK_FALSE(s->hits(c.in));
    }
}

TEST_CASE("shape: the bounds include line ends and corners") {
    auto s = make<Shape>();
    s->line(10, 0xff000000, Cap::Square, Join::Miter).path({{20, 80}, {50, 20}, {80, 80}});
    const Rect b = s->localBounds();
    CHECK(b.y < 12);  // the tip of the miter
    const auto p = pictureOf(*s);
    CHECK(alpha(*p, 50, 11) > 100);
    CHECK(std::abs(b.x + b.w / 2 - 50) < 0.1f);
}

TEST_CASE("shape: a gradient does not darken as it fades, and a squashed one is flat") {
    auto s = make<Shape>();
    s->fill(Gradient::around({50, 50}, 40, {{0, 0xffff8040}, {1, 0x00ff8040}}, 0.5f)).rect(0, 0, 100, 100);
    const auto p = pictureOf(*s);
    CHECK(std::abs(alpha(*p, 70, 50) - 127) < 8);
    CHECK(std::abs(alpha(*p, 50, 60) - 127) < 8);
    CHECK(alpha(*p, 50, 75) == 0);
    CHECK(std::abs(int(p->pixel(70, 50).argb >> 16 & 255) - 255) < 4);
}

TEST_CASE("shape: plain rectangles look the same on their fast path") {
    auto plain = make<Shape>(), other = make<Shape>();
    plain->fill(0x80ff0000).rect(10, 20, 30, 40);
    other->fill(0x80ff0000).rect(10, 20, 30, 40).fill(0x00000000).circle(50, 50, 1);
    CHECK(pictureOf(*plain, 1.5f)->straight() == pictureOf(*other, 1.5f)->straight());
}

TEST_CASE("shape: invalid numbers draw nothing") {
    const float nan = std::nanf(""), inf = std::numeric_limits<float>::infinity();
    auto s = make<Shape>();
    s->fill(0xff000000).line(2, 0xffffffff);
    for (float v : {nan, inf, -inf, 3e38f}) {
        s->rect(v, 0, 10, 10).circle(0, 0, v).path({{0, 0}, {v, 5}}).roundRect(0, 0, 10, v, 3);
        s->line(v, 0xffffffff).rect(0, 0, 5, 5).line(2, 0xffffffff);
    }
    s->path({}).path({{3, 3}}).rect(5, 5, -10, -10);
    pictureOf(*s);
    CHECK(s->localBounds().w < 1e7f);
    CHECK(s->clear().line(6, 0xff000000).circle(50, 50, 40).hits({50, 8}));  // and later calls still work
}
