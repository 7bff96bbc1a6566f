#include "platform/draw/library.h"
#include <climits>
#include <cmath>
#include "test.h"

// A picture in which all pixels differ.
static Ref<Bitmap> card(int w, int h) {
    auto b = make<Bitmap>(w, h);
    for (int y = 0; y < h; ++y)
        for (int x = 0; x < w; ++x) b->fill({x, y, 1, 1}, Color(0xff000000u | uint32_t(x * 256 + y)));
    return b;
}

TEST_CASE("bitmap: a copy is clipped to both pictures, and touches nothing else") {
    struct Case {
        Area area;
        int x, y;
    };
    constexpr int huge = INT_MAX;
    const auto from = card(7, 5);
    for (const Case& c : {Case{{0, 0, 7, 5}, 2, 1}, Case{{2, 1, 9, 9}, -1, 4}, Case{{-3, -2, 6, 4}, 0, 0},
                          Case{{-3, -2, 6, 4}, 8, 7}, Case{{1, 1, 0, 3}, 0, 0}, Case{{3, 3, -2, -2}, 3, 3},
                          Case{{0, 0, huge, huge}, 3, 3}, Case{{-huge, 0, huge, 5}, -huge, 0},
                          Case{{5, 4, huge, huge}, huge, 1}, Case{{huge, huge, huge, huge}, huge, huge}}) {
        auto set = make<Bitmap>(9, 8, 0xffffffff), put = set->clone(), alpha = set->clone();
        set->set(*from, c.area, c.x, c.y);
        put->put(*from, c.area, c.x, c.y);
        alpha->setAlpha(*make<Bitmap>(7, 5, 0x80000000), c.area, c.x, c.y);
        bool same = true;
        for (int64_t y = 0; y < 8; ++y)
            for (int64_t x = 0; x < 9; ++x) {
                const int64_t u = x - c.x, v = y - c.y, sx = u + c.area.x, sy = v + c.area.y;
                const bool hit = u >= 0 && v >= 0 && u < c.area.w && v < c.area.h && sx >= 0 && sy >= 0 &&
                                 sx < 7 && sy < 5;
                const Color want = hit ? from->pixel(int(sx), int(sy)) : Color(0xffffffff);
                same &= set->pixel(int(x), int(y)) == want && put->pixel(int(x), int(y)) == want &&
                        alpha->pixel(int(x), int(y)).argb >> 24 == (hit ? 0x80u : 0xffu);
            }
        CAPTURE(c.area.x);
        CAPTURE(c.x);
        CHECK(same);
    }
    auto b = make<Bitmap>(9, 8);
    const auto before = b->straight();
    for (auto [x, y] : {std::pair{huge, 0}, {0, -huge}, {-7, 0}, {0, 8}, {-huge, huge}}) b->put(*from, x, y);
    CHECK(b->straight() == before);
}

TEST_CASE("bitmap: can scroll by copying into itself, in every direction") {
    for (auto [dx, dy] : {std::pair{1, 0}, {-1, 0}, {0, 2}, {0, -2}, {3, 1}, {-2, -3}}) {
        auto b = card(8, 6);
        const auto before = b->clone();
        b->set(*b, {0, 0, 8, 6}, dx, dy);
        const int x = dx < 0 ? 2 : 5, y = dy < 0 ? 1 : 4;
        CHECK(b->pixel(x, y) == before->pixel(x - dx, y - dy));
        CHECK(b->pixel(x - 1, y - 1) == before->pixel(x - 1 - dx, y - 1 - dy));
        CHECK(b->pixel(dx > 0 ? 0 : 7, dy > 0 ? 0 : 5) == before->pixel(dx > 0 ? 0 : 7, dy > 0 ? 0 : 5));
    }
}

TEST_CASE("bitmap: a frame stretches one row and column, and never shrinks") {
    const auto from = card(5, 4);
    struct Case {
        int row, column, w, h;
    };
    for (const Case& c :
         {Case{1, 2, 12, 9}, Case{1, 2, 5, 4}, Case{0, 0, 9, 9}, Case{3, 4, 9, 9}, Case{1, 3, 1, 8}}) {
        const int w = std::max(c.w, 5), h = std::max(c.h, 4);
        auto to = make<Bitmap>(20, 20);
        to->nineSlice(*from, c.row, c.column, {3, -2, c.w, c.h});
        bool same = true;
        for (int y = 0; y < 20; ++y)
            for (int x = 0; x < 20; ++x) {
                const int u = x - 3, v = y + 2;
                const int sx = u <= c.column ? u : std::max(c.column, u - w + 5);
                const int sy = v <= c.row ? v : std::max(c.row, v - h + 4);
                same &= to->pixel(x, y) == (u >= 0 && u < w && v < h ? from->pixel(sx, sy) : Color(0));
            }
        CAPTURE(c.w);
        CAPTURE(c.row);
        CHECK(same);
    }
    make<Bitmap>(4, 4)->nineSlice(*from, -7, 99, {INT_MIN, INT_MIN, INT_MAX, INT_MAX});
}

TEST_CASE("bitmap: flips keep the order of cells, and leave pixels outside them alone") {
    auto b = card(7, 6);
    const auto from = b->clone();
    b->flip(Bitmap::Flip::LeftRight, 3, 3);
    CHECK(b->pixel(0, 4) == from->pixel(2, 4));
    CHECK(b->pixel(5, 1) == from->pixel(3, 1));
    CHECK(b->pixel(6, 1) == from->pixel(6, 1));
    b->flip(Bitmap::Flip::UpsideDown);
    CHECK(b->pixel(0, 1) == from->pixel(2, 4));
}

TEST_CASE("bitmap: tiles begin in the upper left corner, and are cut at the other edges") {
    auto b = make<Bitmap>(7, 5);
    const auto from = card(3, 2);
    b->tile(*from);
    CHECK(b->pixel(6, 4) == from->pixel(0, 0));
    CHECK(b->pixel(5, 3) == from->pixel(2, 1));
    b->tile(*make<Bitmap>(2, 2), true);  // an empty picture draws nothing
    CHECK(b->pixel(5, 3) == from->pixel(2, 1));
}

TEST_CASE("bitmap: invalid sizes give a small picture, not a crash") {
    for (auto [w, h] : {std::pair{0, -3}, {INT_MIN, 5}, {INT_MAX, INT_MAX}, {1, INT_MAX}}) {
        auto b = make<Bitmap>(w, h);
        CHECK(b->width() >= 1);
        CHECK(b->height() >= 1);
        CHECK(size_t(b->width()) * size_t(b->height()) <= 1u << 26);
    }
    make<Bitmap>(3, 3)->draw(*card(4, 4), {.matrix = Matrix::scale(0, 0)});
}

// The picture in double size, with four equal pixels for each.
static Ref<Bitmap> doubled(const Bitmap& b) {
    auto large = make<Bitmap>(2 * b.width(), 2 * b.height());
    large->draw(b, {.matrix = Matrix::scale(2, 2), .smooth = false});
    return large;
}
struct LargeScreen {
    LargeScreen() { Bitmap::useFiner = true; }
    ~LargeScreen() { Bitmap::useFiner = false; }
};

TEST_CASE("bitmap: every change also changes the picture in double size") {
    const LargeScreen large;
    const auto fine = [](Ref<Bitmap> b) {
        b->setFiner([of = b->clone()] { return doubled(*of); });
        return b;
    };
    const auto other = fine(card(4, 3)), soft = fine(make<Bitmap>(5, 5, 0x80ff8040));
    const struct {
        const char* what;
        void (*change)(Bitmap& b, const Bitmap& other, const Bitmap& soft);
    } all[] = {
        {"clear", [](Bitmap& b, auto&, auto&) { b.clear(0xff123456); }},
        {"fill",
         [](Bitmap& b, auto&, auto&) {
             b.fill({-1, 2, 4, INT_MAX}, 0xff00ff00);
         }},
        {"set",
         [](Bitmap& b, auto& o, auto&) {
             b.set(o, {1, 0, 9, 9}, 5, -1);
         }},
        {"scroll",
         [](Bitmap& b, auto&, auto&) {
             b.set(b, {0, 0, 7, 5}, 2, 1);
         }},
        {"put", [](Bitmap& b, auto&, auto& s) { b.put(s, 3, -2); }},
        {"put a part",
         [](Bitmap& b, auto&, auto& s) {
             b.put(s, {1, 1, 2, 3}, 0, 1);
         }},
        {"put a cell",
         [](Bitmap& b, auto& o, auto&) {
             b.put(*o.part({1, 1, 2, 2}), 4, 2);
         }},
        {"put a copy",
         [](Bitmap& b, auto& o, auto&) {
             b.put(*o.clone({2, 0, 2, 3}), 0, 0);
         }},
        {"tile", [](Bitmap& b, auto& o, auto&) { b.tile(o); }},
        {"alpha",
         [](Bitmap& b, auto&, auto& s) {
             b.setAlpha(s, {0, 0, 3, 3}, 1, 1);
         }},
        {"colours",
         [](Bitmap& b, auto&, auto&) {
             b.colorTransform({1, 1, 3, 3}, {.r = 0.5f, .addB = 9});
         }},
        {"flip", [](Bitmap& b, auto&, auto&) { b.flip(Bitmap::Flip::LeftRight); }},
        {"flip cells", [](Bitmap& b, auto&, auto&) { b.flip(Bitmap::Flip::UpsideDown, 3, 2); }},
    };
    for (const auto& one : all) {
        CAPTURE(one.what);
        const auto b = fine(card(7, 5));
        const std::string before = b->straight();
        one.change(*b, *other, *soft);
        CHECK(b->straight() != before);
        REQUIRE(b->finer());
        CHECK(b->finer()->straight() == doubled(*b)->straight());
        const auto half = Bitmap::halfOf(doubled(*card(7, 5)));  // has no pixels of its own yet
        one.change(*half, *other, *soft);
        CHECK(half->straight() == b->straight());
    }
    const auto b = fine(card(7, 5));
    b->edit()[0] = 0;
    CHECK(!b->finer());
}

TEST_CASE("bitmap: the double size is drawn only where the picture is enlarged") {
    const LargeScreen large;
    const auto b = make<Bitmap>(8, 8, 0xff0000ff);
    b->setFiner([] { return make<Bitmap>(16, 16, 0xffff0000); });
    const auto cell = b->part({2, 2, 3, 3});
    for (const auto& [from, scale, want] : {std::tuple{Ref<const Bitmap>(b), 1.f, 0xff0000ffu},
                                            {b, 1.5f, 0xffff0000u},
                                            {b, 0.7f, 0xff0000ffu},
                                            {cell, 1.f, 0xff0000ffu},
                                            {cell, 2.f, 0xffff0000u}}) {
        CAPTURE(scale);
        const auto to = make<Bitmap>(20, 20);
        to->draw(*from, {.matrix = Matrix::scale(scale, scale)});
        CHECK(to->pixel(1, 1) == Color(want));
        // The size of the picture itself.
        const int end = int(std::ceil(float(from->width()) * scale));
        CHECK(to->pixel(end - 1, 1).argb != 0);
        CHECK(to->pixel(end + 1, 1).argb == 0);
    }
}

TEST_CASE("bitmap: the double size is dropped when the window leaves the large screen") {
    const auto fine = [](const Ref<const Bitmap>& b) {
        const LargeScreen large;
        make<Bitmap>(9, 9)->draw(*b, {.matrix = Matrix::scale(2, 2)});
        return Weak<const Bitmap>(b->finer());
    };
    const auto carried = make<Bitmap>(8, 8, 0xff0000ff);
    carried->setFiner([] { return make<Bitmap>(16, 16, 0xffff0000); });
    const auto loaded = Bitmap::halfOf(make<Bitmap>(16, 16, 0xffff0000)),
               sheet = Bitmap::halfOf(make<Bitmap>(16, 16, 0xffff0000));
    for (const Ref<const Bitmap>& b : {Ref<const Bitmap>(carried), {loaded}, sheet->part({2, 2, 3, 3})}) {
        const auto before = fine(b);
        REQUIRE(before);
        make<Bitmap>(9, 9)->draw(*b);
        CHECK(!before);
        CHECK(b->pixel(1, 1) == Color(b == carried ? 0xff0000ff : 0xffff0000));
    }
    CHECK(fine(carried));  // back again
}

TEST_CASE("bitmap: finds a solid pixel even if there is only one") {
    auto b = make<Bitmap>(300, 200, 0x80ffffff);
    CHECK(b->solidPixel().x == 150);
    b->fill({299, 7, 1, 1}, 0xff000000);
    CHECK(b->solidPixel().x == 299);
    CHECK(b->solidPixel().y == 7);
}

TEST_CASE("bitmap: dissolving removes every pixel once, in the same order for the same seed") {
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

TEST_CASE("bitmap: noise continues across its own edges") {
    const auto n = noiseBitmap(96, 64, 40, 20, 4, 9);
    CHECK(n->straight() == noiseBitmap(96, 64, 40, 20, 4, 9)->straight());
    CHECK(n->straight() != noiseBitmap(96, 64, 40, 20, 4, 10)->straight());
    const auto grey = [&](int x, int y) { return int(n->pixel(x % 96, y % 64).argb & 255); };
    int inside = 0, across = 0;
    for (int x = 0; x < 96; ++x) {
        across = std::max(across, std::abs(grey(x, 63) - grey(x, 64)));
        for (int y = 0; y < 62; ++y) inside = std::max(inside, std::abs(grey(x, y) - grey(x, y + 1)));
    }
    CHECK(inside > 10);
    CHECK(across <= inside);
}
