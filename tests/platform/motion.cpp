#include "test.h"

namespace {

struct Clock {  // the part of the frame loop that moves things
    ~Clock() {
        dropScripts();
        dropTweens();
        dropTimers();
    }
    void run(float seconds, float step = 0.1f) {
        for (float t = 0; t < seconds - 1e-4f; t += step) {
            moveClock(double(step));
            stepTimers();
            stepTweens(step);
            sweepScripts();
        }
    }
};

struct Actor : Container {
    std::string log;
    Signal<int> nudge;
    Ref<Object> held;
    Script play(Ref<Object> local) {
        log += 'a';
        co_await seconds(0.2);
        log += 'b';
        co_await tween(this, 0.3f, {.x = 100});
        log += 'c';
        co_await nudge;
        log += 'd';
        co_await inner();
        log += 'e';
        int looks = 0;
        co_await until([&] { return ++looks > 2; });
        co_await frames(2);
        log += 'f';
        local = nullptr;
    }
    Script inner() {
        co_await seconds(0.1);
        log += 'i';
    }
    Script vanish(Ref<Actor>& only) {
        co_await seconds(0.1);
        only = nullptr;  // the last hold on this
        log += '!';
        co_await seconds(0.1);
        log += '?';
    }
};

}  // namespace

TEST_CASE("ease: every curve starts at 0 and ends at 1") {
    for (int e = 0; e <= int(Ease::BounceInOut); ++e) {
        CAPTURE(e);
        CHECK(std::abs(ease(Ease(e), 0)) < 1e-5f);
        CHECK(std::abs(ease(Ease(e), 1) - 1) < 1e-5f);
    }
    CHECK(ease(Ease::QuadOut, 0.5f) == 0.75f);
    CHECK(ease(Ease::StrongIn, 0.5f) == 0.03125f);
    CHECK(ease(Ease::BackOut, 0.5f) > 1);
    CHECK(ease(Ease::SineInOut, 0.5f) == doctest::Approx(0.5f));
}

TEST_CASE("tween: who ends whom, and where values start and end") {
    Clock clock;
    auto o = make<Box>(10.f, 10.f, Color(0));
    std::string log;
    tween(o, 1, {.x = 10}, {.delay = 0.5f})->then(o.get(), [&] { log += 'x'; });
    auto t = tween(o, 1, {.y = 10}, {.ease = Ease::Linear});  // ends the waiting one
    tween(o, 0.5f, {.alpha = 0}, {.alongside = true})->then(o.get(), [&] { log += 'a'; });
    clock.run(0.5f);
    CHECK(o->y == doctest::Approx(5));
    t->aim(o->y, 20);
    t->paused = true;
    clock.run(1);
    CHECK(o->y == doctest::Approx(5));
    t->paused = false;
    clock.run(0.5f);
    CHECK(o->y == 20);
    CHECK(o->x == 0);
    CHECK(log == "a");

    o->x = 50;
    tween(o, 1, {.x = 0}, {.ease = Ease::Linear, .delay = 0.2f});
    o->x = 100;  // before the delay ends
    clock.run(0.7f);
    CHECK(o->x == doctest::Approx(50));
    tweenFrom(o.get(), 1, {.x = -100, .fade = 1});
    CHECK(o->x == -100);
    clock.run(1);
    CHECK(o->x == doctest::Approx(50));
    tween(o, 0.2f, {.x = 60}, {.ease = Ease::Linear, .repeat = -1, .back = true});
    clock.run(0.3f);
    CHECK(o->x == doctest::Approx(55));
    CHECK(tweening(o.get()));
    stopTweens(o.get());
    CHECK_FALSE(tweening(o.get()));
    tween(o, 0.3f, {.fade = 0})->finish();
    CHECK_FALSE(o->visible);
    tweenMatrix(o.get(), 0.2f, {0, 0, 0, 0, 5, 5});
    clock.run(0.2f);
    CHECK(o->width() == 0);

    tween(o, 0.1f, {.x = 0})->then(o.get(), [&] { o = nullptr; });  // gone in its own callback
    clock.run(0.5f);
    CHECK(!o);
}

TEST_CASE("timer: order, changes from inside, owners") {
    Clock clock;
    auto o = make<Container>();
    std::string log;
    after(o.get(), 0.25f, [&] { log += 'b'; });
    after(o.get(), 0.12f, [&] { log += 'a'; });
    afterFrames(o.get(), 4, [&] { log += '4'; });
    int id = 0;
    id = every(o.get(), 0.5f, [&] {
        log += 't';
        repeatEvery(id, 0.1f);
    });
    clock.run(0.75f, 0.05f);
    CHECK(log == "a4bttt");
    cancel(id);
    after(o.get(), 0.1f, [&] { log += '!'; });
    o = nullptr;
    clock.run(1);
    CHECK(log == "a4bttt");
}

TEST_CASE("script: runs from top to bottom and goes with its object, wherever it waits") {
    Clock clock;
    auto a = make<Actor>();
    a->play(make<Container>());
    clock.run(0.6f);
    CHECK(a->log == "abc");
    CHECK(a->x == 100);
    a->nudge.emit(1);
    clock.run(1);
    CHECK(a->log == "abcdief");
    const int before = Object::alive();
    for (int stop = 0; stop < 9; ++stop) {
        auto b = make<Actor>();
        b->play(make<Container>());
        clock.run(0.1f * float(stop));
        if (stop > 5) b->nudge.emit(1);
        b = nullptr;
        clock.run(0.2f);
        CHECK(Object::alive() == before);
    }
    auto only = make<Actor>();
    only->vanish(only);
    clock.run(1);
    CHECK(!only);
}
