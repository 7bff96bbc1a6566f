#include "test.h"
#include <cmath>

namespace {
Ref<Box> box() {
    auto b = make<Box>(10.f, 10.f, Color(0xff00ff00));
    b->x = 100;
    return b;
}
}  // namespace

TEST_CASE("tween: every easing has its curve, and ends exactly") {
    const struct {
        Ease e;
        float early, middle, late;  // after 0.2, 0.5 and 0.7 of the duration
    } curves[] = {
        {Ease::Linear, 0.2000, 0.5000, 0.7000},      {Ease::SineIn, 0.0489, 0.2929, 0.5460},
        {Ease::SineOut, 0.3090, 0.7071, 0.8910},     {Ease::SineInOut, 0.0955, 0.5000, 0.7939},
        {Ease::QuadIn, 0.0400, 0.2500, 0.4900},      {Ease::QuadOut, 0.3600, 0.7500, 0.9100},
        {Ease::QuadInOut, 0.0800, 0.5000, 0.8200},   {Ease::CircularIn, 0.0202, 0.1340, 0.2859},
        {Ease::CircularOut, 0.6000, 0.8660, 0.9539}, {Ease::CircularInOut, 0.0417, 0.5000, 0.9000},
        {Ease::QuartIn, 0.0016, 0.0625, 0.2401},     {Ease::QuartOut, 0.5904, 0.9375, 0.9919},
        {Ease::QuartInOut, 0.0128, 0.5000, 0.9352},  {Ease::StrongIn, 0.0003, 0.0312, 0.1681},
        {Ease::StrongOut, 0.6723, 0.9688, 0.9976},   {Ease::StrongInOut, 0.0051, 0.5000, 0.9611},
        {Ease::BackIn, -0.0465, -0.0877, 0.0929},    {Ease::BackOut, 0.7058, 1.0877, 1.0802},
        {Ease::BackInOut, -0.0926, 0.5000, 1.0788},  {Ease::ElasticIn, -0.0020, -0.0156, 0.1250},
        {Ease::ElasticOut, 1.1250, 1.0156, 1.0039},  {Ease::ElasticInOut, -0.0039, 0.5000, 0.9761},
        {Ease::BounceIn, 0.0600, 0.2344, 0.3194},    {Ease::BounceOut, 0.3025, 0.7656, 0.9306},
        {Ease::BounceInOut, 0.1138, 0.5000, 0.9550}, {Ease::ExpoIn, 0.0039, 0.0312, 0.1250},
        {Ease::ExpoOut, 0.7500, 0.9688, 0.9922},     {Ease::ExpoInOut, 0.0078, 0.5000, 0.9688},
    };
    CHECK(std::size(curves) == size_t(Ease::BounceInOut) + 1);
    for (auto& c : curves) {
        CAPTURE(int(c.e));
        CHECK(ease(c.e, 0) == 0);
        CHECK(std::abs(ease(c.e, 0.2f) - c.early) < 1e-4f);
        CHECK(std::abs(ease(c.e, 0.5f) - c.middle) < 1e-4f);
        CHECK(std::abs(ease(c.e, 0.7f) - c.late) < 1e-4f);
        CHECK(ease(c.e, 1) == 1);
    }
}

TEST_CASE("tween: a new one replaces the others of its object, unless it runs alongside") {
    for (bool alongside : {false, true}) {
        CAPTURE(alongside);
        auto b = box(), other = box();
        int done = 0;
        auto running = tween(b, 1, {.x = 200});
        auto waiting = tween(b, 1, {.y = 50}, {.delay = 0.5, .alongside = true});
        auto elsewhere = tween(other, 1, {.x = 200});
        running->then(b.get(), [&] { ++done; });
        pass(0.2);
        const float x = b->x;
        tween(b, 1, {.rotation = 90}, {.alongside = alongside});
        CHECK(running->running() == alongside);
        CHECK(waiting->running() == alongside);
        CHECK(elsewhere->running());
        CHECK(b->x == x);  // stopped, not finished
        pass(2);
        CHECK(done == alongside);
        CHECK(b->rotation == 90);
        CHECK(b->y == (alongside ? 50 : 0));
        CHECK(!tweening(b));
    }
}

TEST_CASE("tween: the delay happens once, and start values are read at its end") {
    auto b = box();
    tween(b, 0.4, {.x = 0}, {.ease = Ease::Linear, .delay = 0.4, .repeat = -1, .back = true});
    pass(0.2);
    CHECK(b->x == 100);
    b->x = 50;
    for (float x : {50, 25, 0, 25, 50, 25, 0}) {
        pass(0.2);
        CHECK(std::abs(b->x - x) < 1e-3f);
    }
    pass(100);
    CHECK(std::abs(b->x) < 1e-3f);
    CHECK(tweening(b));
}

TEST_CASE("tween: every property arrives at its exact value") {
    const Matrix flat{0, 0.5f, 0, 0, 7, 9};  // skewed, and without height
    const ColorTransform red = ColorTransform::tint(0xff0000, 0.5f);
    const struct {
        const char* name;
        TweenTo to;
        bool (*there)(const Box&);
    } cases[] = {
        {"place", {.x = 0.1f, .y = 7}, [](auto& b) { return b.x == 0.1f && b.y == 7; }},
        {"scale", {.scale = 3}, [](auto& b) { return b.scaleX == 3 && b.scaleY == 3; }},
        {"one scale",
         {.scaleX = 3, .rotation = 720},
         [](auto& b) { return b.scaleX == 3 && b.scaleY == 1 && b.rotation == 720; }},
        {"fade", {.fade = 0}, [](auto& b) { return b.alpha == 0 && !b.visible; }},
        {"size", {.width = 40, .height = 5}, [](auto& b) { return b.scaleX == 4 && b.scaleY == 0.5f; }},
        {"window",
         {.scrollX = -3, .scrollHeight = 4},
         [](auto& b) { return b.scroll.x == -3 && b.scroll.h == 4; }},
        {"colour", {.color = red}, [](auto& b) { return b.color == ColorTransform::tint(0xff0000, 0.5f); }},
        {"curve", {.x = 9, .y = 3, .through = {{50, -80}}}, [](auto& b) { return b.x == 9 && b.y == 3; }},
        {"matrix",
         {.matrix = flat},
         [](auto& b) {
             const Matrix m = b.matrix();
             return std::abs(m.a) + std::abs(m.b - 0.5f) + std::abs(m.c) + std::abs(m.d) < 1e-6f &&
                    m.tx == 7 && m.ty == 9;
         }},
    };
    for (auto& c : cases)
        for (bool finish : {false, true}) {
            CAPTURE(c.name);
            auto b = box();
            auto t = tween(b, 0.3, c.to, {.ease = Ease::ElasticOut});
            pass(0.2);
            CHECK(!c.there(*b));
            finish ? t->finish() : pass(0.1);
            CHECK(c.there(*b));
        }
}

TEST_CASE("tween: without a duration it ends at once, and only once") {
    auto b = box();
    bool done = false;
    tween(b, 0, {.x = 7})->then(b.get(), [&] { done = true; });
    CHECK(b->x == 7);
    CHECK_FALSE(done);
    b->x = 8;
    pass(0.1);
    CHECK(b->x == 8);
    CHECK(done);
}

TEST_CASE("tween: tweenFrom() sets the start values at once, and returns to the old ones") {
    auto b = box();
    b->scaleX = -1;  // mirrored
    tweenFrom(b, 0.5, {.x = 0, .scale = 2, .brightness = 2}, {.delay = 0.5});
    CHECK(b->x == 0);
    CHECK(b->scaleX == 2);
    CHECK(b->color.r == 2);
    pass(0.7);
    CHECK(b->x > 0);
    pass(0.3);
    CHECK(b->x == 100);
    CHECK(b->scaleX == -1);
    CHECK(b->scaleY == 1);
    CHECK(b->color == ColorTransform{});
}

TEST_CASE("tween: a filter is added and removed with its effect") {
    auto b = box();
    b->filters = {Filter::shadow()};
    tween(b, 0.3, {.filter = Filter::glow(0xffffffff, 20)});
    CHECK(b->filters.size() == 1);
    pass(0.1);
    REQUIRE(b->filters.size() == 2);
    CHECK(b->filters[1].alpha > 0);
    CHECK(b->filters[1].alpha < 1);
    CHECK(b->filters[1].blurX == 20);
    pass(0.2);
    CHECK(b->filters[1].alpha == 1);
    Filter out = Filter::glow(0xffff0000, 20);
    out.alpha = 0;
    tween(b, 0.3, {.filter = out});
    tweenFrom(b, 0.3, {.filter = Filter::blur(10)}, {.alongside = true});
    CHECK(b->filters.size() == 3);
    CHECK(b->filters[2].blurY == 10);
    pass(0.3);
    CHECK(b->filters.size() == 1);
    CHECK(b->filters[0].kind == Filter::Shadow);
}

TEST_CASE("tween: new end values change the course without a jump or a delay") {
    auto b = box();
    auto t = tween(b, 1, {.x = 200}, {.ease = Ease::StrongOut});
    float last = b->x, most = 0;
    for (int frame = 1; frame <= 30; ++frame) {
        pass(1 / 30.);
        if (frame > 10) most = std::max(most, std::abs(b->x - last));
        last = b->x;
        if (frame == 10) t->retarget({.x = 500});
        if (frame == 20) t->retarget({.x = 0});
        CHECK(b->x == last);
        CHECK(t->running() == (frame < 30));
    }
    CHECK(b->x == 0);
    CHECK(most < 100);
}

TEST_CASE("tween: plain variables take new end values, too") {
    struct Loot : Object {
        float x = 0;
        double y = 0;
    };
    auto o = make<Loot>();
    auto t = tween(o, 1, {{&o->x, 100}, {&o->y, 10}}, {.ease = Ease::Linear});
    pass(0.5);
    t->retarget({{&o->x, 300}});
    CHECK(o->x == doctest::Approx(50));
    pass(1 / 30.);
    CHECK(o->x < 80);  // no jump
    pass(0.5);
    CHECK((o->x == 300 && o->y == 10));
}

TEST_CASE("tween: can pause, and tells its time") {
    auto b = box();
    auto t = tween(b, 1, {.x = 200}, {.delay = 0.5});
    pass(1);
    CHECK(t->elapsed() == doctest::Approx(0.5));
    t->pause();
    const float x = b->x;
    pass(3);
    CHECK(b->x == x);
    CHECK(tweening(b));
    CHECK(t->elapsed() == doctest::Approx(0.5));
    t->resume();
    pass(0.4);
    CHECK(tweening(b));
    pass(0.1);
    CHECK(!tweening(b));
}

TEST_CASE("tween: changes variables of any object, in whole steps if asked") {
    struct Camera : Object {
        float x = 10;
        double y = 0;
    };
    auto c = make<Camera>();
    tween(c, 1, {{&c->x, 20}, {&c->y, 5}}, {.ease = Ease::Linear});
    int steps = 0;
    tween(c, 1, 0, 10, [&](float v) { steps += v != std::round(v); }, {.alongside = true, .whole = true});
    pass(0.5);
    CHECK(c->x == doctest::Approx(15));
    CHECK(c->y == doctest::Approx(2.5));
    pass(0.5);
    CHECK(c->x == 20);
    CHECK(c->y == 5);
    CHECK(steps == 0);
}

TEST_CASE("tween: its object may be destroyed in its own callbacks") {
    for (int way = 0; way < 3; ++way) {
        auto parent = make<Container>();
        auto b = parent->add(box());
        int ended = 0;
        auto t = tween(b, 0.2, 0, 1, [=, p = parent.get()](float v) {
            if (way == 0 && v > 0.5f) p->removeAll();
        });
        t->then(b.get(), [=, p = parent.get()] {
            if (way == 1) p->removeAll();
        });
        t->ended.add(parent.get(), [&](bool whole) { ended += whole ? 1 : 10; });
        b = nullptr;
        if (way == 2) parent->removeAll();
        pass(1);
        CHECK(ended == (way == 1 ? 1 : 10));
        CHECK(parent->count() == 0);
    }
}

TEST_CASE("timer, tween: a chain takes as long as its parts, at any frame rate") {
    struct Chain : Object {
        int left = 30;
        double wait, ended = 0;
        float x = 0;
        explicit Chain(double wait) : wait(wait) {}
        void timers() {
            if (--left < 0) return void(ended = gameTime());
            after(this, wait, [this] { timers(); });
        }
        void tweens() {
            if (--left < 0) return void(ended = gameTime());
            tween(this, wait, {{&x, 1}}, {.ease = Ease::Linear})->then(this, [this] { tweens(); });
        }
    };
    for (double rate : {30., 60.})
        for (double wait : {0.01, 0.04, 0.1})
            for (bool tweens : {false, true}) {
                if (tweens && wait < 1 / rate) continue;  // a tween takes at least one frame
                CAPTURE(rate);
                CAPTURE(wait);
                auto c = make<Chain>(wait);
                const double start = gameTime();
                tweens ? c->tweens() : c->timers();
                pass(5, rate);
                CHECK(c->ended - start > 30 * wait - 1e-4);
                CHECK(c->ended - start < 30 * wait + 1.1 / rate);
            }
}

TEST_CASE("timer: calls in order, and each as often as it is due") {
    struct Owner : Object {};
    auto o = make<Owner>(), other = make<Owner>();
    std::string told;
    const auto tell = [&](char c) { return [&told, c] { told += c; }; };
    after(o.get(), 0.2, tell('b'));
    after(o.get(), 0.1, tell('a'));
    after(other.get(), 0.15, tell('!'));
    cancel(after(o.get(), 0.15, tell('?')));
    afterFrames(o.get(), 5, tell('5'));
    after(o.get(), 0, [&] { after(o.get(), 0, tell('1')); });
    other = nullptr;
    pass(1 / 30.);
    CHECK(told == "");  // calls that a call adds wait for the next frame
    pass(1 / 30.);
    CHECK(told == "1");
    pass(1);
    CHECK(told == "1a5b");

    told.clear();
    int fast = 0;
    fast = every(o.get(), 0.5, [&] {  // a held button: slow at first, then fast
        told += 'x';
        repeatEvery(fast, 0.04);
    });
    moveClock(0.6);  // one long frame
    stepTimers();
    CHECK(told == "xxx");
    every(o.get(), 0.01, [&] { o = nullptr; });
    pass(1);
    CHECK(told == "xxx");  // the earlier call destroyed the owner, and with it this one
}
