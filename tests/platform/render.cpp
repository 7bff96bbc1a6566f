#include <cmath>
#include "platform/draw/card.h"
#include "platform/draw/render.h"
#include "test.h"

namespace {

// All kinds of objects in groups, changed at random.
struct Mess {
    Random r;
    Ref<Stage> stage = make<Stage>(500, 300);
    Ref<Bitmap> live = make<Bitmap>(90, 90);
    std::vector<Ref<DisplayObject>> all;

    float real(double a, double b) { return float(r.real(a, b)); }
    int whole(int a, int b) { return r.whole(a, b); }
    bool chance(double p) { return r.real() < p; }
    Color color() { return Color(r.next() | (chance(0.5) ? 0xff000000u : 0)); }

    explicit Mess(uint64_t seed) : r(seed) {
        for (int i = 0; i < 14; ++i) group(*stage, 0);
    }
    void group(Container& parent, int depth) {
        Ref<Container> c = chance(0.1) ? Ref<Container>(make<Card>()) : make<Container>();
        parent.add(c);
        c->x = real(-20, depth ? 60 : 480);
        c->y = real(-20, depth ? 40 : 280);
        all.push_back(c);
        for (int i = whole(1, 4); i > 0; --i)
            if (depth < 2 && chance(0.25))
                group(*c, depth + 1);
            else
                leaf(*c);
    }
    void leaf(Container& parent) {
        static const char* pictures[] = {"DefaultTamlingBack", "IconCurrencyGold", "ButtonBGLightBlue",
                                         "ASSET_WORLD_FOREST_GRASS1"};
        Ref<DisplayObject> o;
        switch (whole(0, 5)) {
            case 0:
                o = make<Box>(real(1, 90), real(1, 60), color());
                break;
            case 1:
                o = make<Label>("Label", TextStyle{.size = 18, .outline = 2});
                break;
            case 2: {
                auto s = make<Shape>();
                s->fill(color()).line(real(0, 3), color()).ellipse(0, 0, real(5, 80), real(5, 60));
                o = s;
                break;
            }
            case 3:
                o = make<Sprite>(make<Sheet>(picture("HealSparkleSheet"), 23, 23));
                break;
            case 4:
                o = make<Picture>(live);
                break;
            default:
                o = make<Picture>(picture(pictures[whole(0, 3)]));
        }
        parent.add(o);
        o->x = real(-20, 50);
        o->y = real(-20, 50);
        all.push_back(o);
    }
    Ref<DisplayObject> mask() {
        if (chance(0.4)) return make<Picture>(live);
        if (chance(0.4)) return make<Box>(real(5, 90), real(5, 90), 0xffffffff);
        auto s = make<Shape>();
        s->fill(0xff000000).circle(30, 30, real(5, 50));
        return s;
    }
    void change() {
        auto& o = all[size_t(whole(0, int(all.size()) - 1))];
        switch (whole(0, 19)) {
            case 0:
                o->x += real(-9, 9);
                break;
            case 1:
                o->y += float(whole(-9, 9));
                break;
            case 2:
                o->rotation = chance(0.4) ? float(90 * whole(0, 3)) : real(-400, 400);
                break;
            case 3:
                o->scaleX = real(-2, 3);
                break;
            case 4:
                o->scaleY = chance(0.5) ? 1 : real(0, 4);
                break;
            case 5:
                o->alpha = real(-0.2, 1.5);
                break;
            case 6:
                o->visible = chance(0.7);
                break;
            case 7:
                o->blend = chance(0.5) ? Blend::Normal : Blend(whole(0, 4));
                break;
            case 8:
                o->clipped = chance(0.5),
                o->scroll = {real(-20, 30), real(-20, 30), real(0, 90), real(0, 60)};
                break;
            case 9:
                o->shear = chance(0.5) ? 0 : real(-50, 50);
                break;
            case 10:
                o->mask = chance(0.4) ? nullptr : mask();
                break;
            case 11:
                o->color = chance(0.4) ? ColorTransform{}
                                       : ColorTransform{real(0, 2),    real(0, 2), 1, 1,
                                                        real(-99, 99), 0,          9, chance(0.2) ? 40.f : 0};
                break;
            case 12:
                o->filters.clear();
                if (chance(0.3)) o->filters.push_back(Filter::glow(color(), real(1, 20), real(1, 20)));
                if (chance(0.2)) o->filters.push_back(Filter::blur(real(0, 9), real(0, 9)));
                if (chance(0.2)) o->filters.push_back(Filter::shadow(real(0, 9), real(0, 360)));
                if (chance(0.2)) o->filters.push_back(Filter::innerGlow(color()));
                break;
            case 13:
                if (auto* c = dynamic_cast<Card*>(o.get())) c->turn = real(0, 360), c->depth = real(-99, 99);
                break;
            case 14:
                if (auto* s = dynamic_cast<Sprite*>(o.get())) s->frame = whole(0, 3);
                break;
            case 15:
                if (auto* p = dynamic_cast<Picture*>(o.get())) p->smooth = chance(0.5), p->snap = chance(0.5);
                break;
            case 16:
                live->fill({whole(-40, 80), whole(-40, 80), 60, 60}, color());
                break;
            case 17:
                if (o->parent()) o->parent()->addAt(o, whole(0, 3));
                break;
            case 18:
                stage->background = color();
                break;
            case 19:
                for (Filter& f : o->filters) f.blurX += 1, f.alpha -= 0.1f;
                break;
        }
    }
};

uint64_t sum(const Bitmap& b) {
    uint64_t h = 1;
    for (int y = 0; y < b.height(); ++y)
        for (int x = 0; x < b.width(); ++x) h = (h ^ b.pixels()[y * b.stride() + x]) * 0x100000001b3u;
    return h;
}

}  // namespace

// After any change, a partial drawing must equal a full one.
TEST_CASE("render: partial equals full drawing, bit for bit, on any number of threads and every processor") {
    const Px* const best = px;
    for (const Px* set : pixelKernels())
        for (uint64_t seed : {1, 2}) {
            CAPTURE(set->name);
            CAPTURE(seed);
            px = set;
            uint64_t sums[2] = {};
            for (int threads : {1, 4}) {
                setBandThreads(threads);
                Mess m(seed);
                for (int frame = 0; frame < 100; ++frame) {
                    CAPTURE(frame);
                    for (int k = 0; k < 4; ++k) m.change();
                    m.stage->render();
                    m.stage->render();  // an enlarged object is drawn sharply once it rests
                    const uint64_t part = sum(m.stage->screen());
                    m.stage->render(true);
                    REQUIRE(part == sum(m.stage->screen()));
                    sums[threads == 4] = sums[threads == 4] * 31 + part;
                }
            }
            CHECK(sums[0] == sums[1]);
        }
    setBandThreads(1);
    px = best;
}

// ---- the look of things ------------------------------------------------------------------------

namespace {

Ref<Box> colored(float w, float h, Color c) { return make<Box>(w, h, c); }
Ref<Bitmap> drawn(DisplayObject& o, int w = 100, int h = 100) {
    auto s = make<Stage>(w, h);
    s->add(Ref<DisplayObject>(&o));
    s->render();
    return s->screen().clone();
}
int red(const Bitmap& b, int x, int y) { return int(b.pixel(x, y).argb >> 16 & 255); }
int green(const Bitmap& b, int x, int y) { return int(b.pixel(x, y).argb >> 8 & 255); }

}  // namespace

TEST_CASE("render: a group fades as one picture, and keeps the blend modes in it") {
    auto g = make<Container>();
    g->add(colored(60, 100, 0xffff0000));
    g->add(colored(60, 100, 0xff00ff00))->x = 30;
    g->alpha = 0.5f;
    auto b = drawn(*g);
    CHECK(red(*b, 40, 50) == 0);
    CHECK(green(*b, 40, 50) == green(*b, 80, 50));

    auto all = make<Container>();
    all->add(colored(100, 100, 0xff400000));
    auto light = all->add(make<Container>());
    for (float x : {0.f, 20.f}) {
        auto l = light->add(colored(60, 100, 0xff400000));
        l->x = x;
        l->blend = Blend::Add;
    }
    light->alpha = 0.5f;
    b = drawn(*all);
    CHECK(std::abs(red(*b, 5, 5) - 0x60) < 2);
    CHECK(std::abs(red(*b, 40, 5) - 0x80) < 2);
    light->blend = Blend::Multiply;  // now the group is blended as one picture
    CHECK(red(*drawn(*all), 90, 5) == 0x40);
}

TEST_CASE("render: masks by pixels, by a turned rectangle, by an ancestor of the masked object") {
    auto live = make<Bitmap>(100, 100);
    live->fill({0, 0, 50, 100}, 0x80ffffff);
    auto all = make<Container>();
    auto inner = all->add(make<Container>());
    inner->add(colored(100, 60, 0xffff0000));
    inner->add(colored(100, 60, 0xffff0000))->y = 40;
    inner->mask = make<Picture>(live);
    auto b = drawn(*all);
    CHECK(std::abs(red(*b, 20, 50) - 128) < 2);
    CHECK(red(*b, 70, 50) == 0);
    live->fill({50, 0, 50, 100}, 0xffffffff);  // the next picture of the creature
    CHECK(red(*drawn(*all), 70, 50) == 255);

    auto turned = colored(40, 40, 0xffffffff);
    turned->x = 50;
    turned->rotation = 45;
    inner->mask = turned;
    b = drawn(*all);
    CHECK(red(*b, 50, 28) == 255);
    CHECK(red(*b, 30, 5) == 0);  // inside its bounds, but outside the mask
    inner->mask = all;
    CHECK(red(*drawn(*all), 70, 50) == 0);  // a mask and its children are not drawn
    inner->mask = nullptr;                  // or they would keep each other alive
}

TEST_CASE(
    "render: a mask outside the tree moves with its object, one in the tree stays, and neither is drawn") {
    const auto hole = [](float x) {
        auto m = colored(10, 10, 0xffff0000);
        m->x = x;
        return m;
    };
    auto all = make<Container>();
    auto own = all->add(colored(40, 20, 0xffff0000)), other = all->add(colored(40, 20, 0xffff0000));
    own->mask = hole(10);
    own->x = 20;
    own->scaleX = 2;
    other->y = 50;
    auto fixed = all->add(hole(30));
    fixed->y = 50;
    other->mask = fixed;
    const auto there = [&](int x, int y) { return red(*drawn(*all), x, y) == 255; };
    CHECK((!there(25, 5) && there(45, 5) && there(55, 5) && !there(65, 5)));
    CHECK((!there(25, 55) && there(35, 55)));
    other->x = 35;  // the mask stays in its place
    CHECK((!there(32, 55) && there(37, 55) && !there(45, 55)));
    other->mask = nullptr;
    CHECK(there(32, 55));  // now it is drawn like any other object
}

TEST_CASE("render: an object that moves outside its mask needs no drawing") {
    const auto stage = make<Stage>(200, 100);
    const auto masked = stage->add(make<Container>());
    const auto hole = make<Shape>();
    hole->fill(0xffffffff).circle(130, 20, 20);
    masked->mask = hole;
    for (const float x : {115.f, 120.f, 40.f}) masked->add(colored(30, 30, 0xffff0000))->x = x;
    stage->render();
    masked->children().back()->x = 50;
    CHECK(stage->render().empty());
}

TEST_CASE("render: one shape masks two objects of different size") {
    auto hole = make<Shape>();
    hole->fill(0xffffffff).circle(10, 10, 10);
    auto all = make<Container>();
    for (float size : {1.f, 3.f}) {
        auto c = all->add(make<Container>());
        c->x = size == 1 ? 0 : 30;
        c->scaleX = c->scaleY = size;
        c->add(colored(20, 20, 0xffff0000))->mask = hole;
    }
    const auto b = drawn(*all);
    for (auto [x, y, shown] : {std::tuple{10, 10, 255}, {1, 1, 0}, {60, 30, 255}, {33, 3, 0}})
        CHECK(red(*b, x, y) == shown);
}

TEST_CASE("render: a turned object's clipping window turns with it") {
    auto p = colored(200, 200, 0xffff0000);
    p->clipped = true;
    p->scroll = {50, 50, 40, 40};
    p->x = 50;
    p->rotation = 45;
    auto b = drawn(*p);
    CHECK(red(*b, 50, 28) == 255);
    CHECK(red(*b, 30, 5) == 0);
    CHECK(red(*b, 50, 70) == 0);
}

TEST_CASE("render: enlarged pictures have sharp edges, and no seams between them") {
    auto white = make<Bitmap>(8, 8, 0xffffffff);
    auto g = make<Container>();
    for (int i = 0; i < 4; ++i) g->add(make<Picture>(white))->x = float(8 * i);
    g->scaleX = g->scaleY = 2.37f;
    auto b = drawn(*g);
    for (int x = 0; x < 76; ++x) REQUIRE(red(*b, x, 10) == 255);
    CHECK(red(*b, 76, 10) == 0);
    auto corner = make<Bitmap>(8, 8, 0xffffffff);
    corner->fill({7, 7, 1, 1}, 0xff00ff00);
    auto p = make<Picture>(corner);
    p->scaleX = p->scaleY = 4.3f;
    CHECK(red(*drawn(*p), 33, 33) == 0);  // the last pixel reaches the edge
    auto dot = make<Picture>(make<Bitmap>(1, 1, 0xffffffff));
    dot->scaleX = dot->scaleY = 600;
    CHECK(red(*drawn(*dot), 33, 33) == 255);
    g->rotation = 2;
    b = drawn(*g);
    int soft = 0;
    for (int y = 0; y < 60; ++y) soft += red(*b, 40, y) > 0 && red(*b, 40, y) < 255;
    CHECK(soft <= 4);  // one pixel at the top, one at the bottom, and one where two pictures meet
}

TEST_CASE("filter: leaves the background alone; glows are round, outlines solid") {
    auto b = make<Container>();
    b->x = 20.4f;
    b->y = 20;
    b->add(make<Picture>(picture("IconCurrencyGold")))->x = 3.3f;
    auto plain = drawn(*b);
    b->filters = {Filter::glow(0xffff0000, 6, 10)};
    auto glowing = drawn(*b);
    int changed = 0;
    for (int i = 0; i < 32 * 32; ++i)
        if (picture("IconCurrencyGold")->pixel(i % 32, i / 32).argb >> 24 == 255)
            changed += !(plain->pixel(24 + i % 32, 20 + i / 32) == glowing->pixel(24 + i % 32, 20 + i / 32));
    CHECK(changed == 0);

    auto dot = colored(2, 2, 0xffffffff);
    dot->x = dot->y = 49;
    dot->filters = {Filter::glow(0xffffffff, 24, 100)};
    auto g = drawn(*dot);
    auto reach = [&](double dx, double dy) {
        int r = 0;
        while (red(*g, int(50 + dx * r), int(50 + dy * r)) > 128) ++r;
        return r;
    };
    CHECK(reach(1, 0) >= 10);
    CHECK(std::abs(reach(1, 0) - reach(0.7071, 0.7071)) <= 1);

    Filter outline = Filter::shadow(0, 0, 0xff00ff00, 3, 20);
    outline.quality = 2;
    auto square = colored(20, 20, 0xffff0000);
    square->x = square->y = 40;
    square->filters = {outline};
    g = drawn(*square);
    CHECK(green(*g, 39, 50) == 255);
    CHECK(green(*g, 30, 50) == 0);
    square->filters[0].distance = 10;
    CHECK(green(*drawn(*square), 65, 50) == 255);
}

TEST_CASE("sprite: shows single cells of a sheet") {
    auto b = make<Bitmap>(30, 20);
    b->fill({10, 10, 10, 10}, 0xffff0000);
    auto s = make<Sprite>(make<Sheet>(b, 10, 10));
    CHECK(s->sheet->count() == 6);
    CHECK(s->width() == 10);
    CHECK(red(*drawn(*s), 5, 5) == 0);
    s->frame = 4;
    CHECK(red(*drawn(*s), 5, 5) == 255);
    b->fill({10, 10, 10, 10}, 0xff800000);
    CHECK(red(*drawn(*s), 5, 5) == 128);
    s->frame = 99;
    CHECK(red(*drawn(*s), 5, 5) == 0);
}

TEST_CASE("render: low quality does not mix the pixels of enlarged pictures") {
    Stage stage(40, 10);
    auto pixels = make<Bitmap>(2, 1);
    pixels->fill({0, 0, 1, 1}, 0xffff0000);
    pixels->fill({1, 0, 1, 1}, 0xff0000ff);
    auto picture = stage.add(make<Picture>(pixels));
    picture->scaleX = 20;
    picture->scaleY = 10;
    const auto mixed = [&] {
        stage.render();
        const uint32_t middle = stage.screen().pixel(19, 5).argb;
        return middle != 0xffff0000 && middle != 0xff0000ff;
    };
    CHECK(mixed());
    stage.rough = true;
    CHECK(!mixed());
}

TEST_CASE("card: turns about its middle, with perspective") {
    auto c = make<Card>();
    c->x = c->y = 50;
    auto face = c->add(colored(40, 40, 0xffff0000));
    face->x = face->y = -20;
    auto rows = [&](int x) {
        auto b = drawn(*c);
        int n = 0;
        for (int y = 0; y < 100; ++y) n += red(*b, x, y) > 128;
        return n;
    };
    CHECK(rows(50) == 40);
    c->turn = 60;
    CHECK(c->facing());
    CHECK(rows(42) > rows(58));
    CHECK(rows(35) == 0);  // narrower
    c->depth = -100;
    CHECK(rows(50) > 45);
    c->turn = 90;
    CHECK(rows(50) == 0);
    c->turn = 180;
    CHECK_FALSE(c->facing());
}

TEST_CASE("render: invalid numbers draw nothing, and do no harm") {
    auto s = make<Stage>(60, 60);
    std::vector<Ref<DisplayObject>> all{colored(9, 9, 0xffffffff), make<Picture>(picture("IconCurrencyGold")),
                                        make<Card>(), make<Label>("a"), make<Shape>()};
    static_cast<Container&>(*all[2]).add(colored(9, 9, 0xffffffff));
    static_cast<Shape&>(*all[4]).fill(0xffffffff).circle(0, 0, 20);
    const float wild[] = {NAN, INFINITY, -INFINITY, 1e30f, -1e30f, 1e9f, 900, 1e-30f, 0};
    float DisplayObject::*fields[] = {&DisplayObject::x,       &DisplayObject::scaleX, &DisplayObject::scaleY,
                                      &DisplayObject::shear,   &DisplayObject::alpha,  &DisplayObject::y,
                                      &DisplayObject::rotation};
    for (auto& o : all)
        for (auto field : fields)
            for (float v : wild)
                for (int way = 0; way < 4; ++way) {
                    s->add(o);
                    const float was = (*o).*field;
                    (*o).*field = v;
                    if (way == 1 && field == fields[0])
                        o->filters = {Filter::shadow(v, v, 0, v, v), Filter::blur(v)};
                    if (way == 2) o->clipped = true, o->scroll = {v, v, 20, v}, o->rotation = 3;
                    if (auto* c = dynamic_cast<Card*>(o.get()); c && way == 3)
                        c->turn = c->depth = c->focus = v;
                    s->render();
                    o->filters.clear();
                    o->clipped = false;
                    o->rotation = 0;
                    (*o).*field = was;
                }
    CHECK(s->screen().pixel(59, 59) == Color(0xff000000));
}

TEST_CASE("filter: a far shadow of a large object is left out") {
    auto s = make<Stage>(60, 60);
    auto near = s->add(make<Container>());
    auto o = near->add(colored(2000, 2000, 0xffffffff));
    for (float scale : {1.f, 6.f, 10.f, 30.f, 4000.f})
        for (float distance : {300.f, 999.f}) {
            near->scaleX = near->scaleY = scale;
            o->filters = {Filter::shadow(distance, 45)};
            s->render();
            CHECK(s->screen().pixel(30, 30) == Color(0xffffffff));
        }
}
