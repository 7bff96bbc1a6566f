#include "test.h"
#include "platform/motion/script.h"

namespace {

std::string told;  // events in order

struct Guard {  // a local variable of a script
    ~Guard() { told += "gone "; }
};

// A function with a callback, which may answer at once.
Wait<int, std::string> answer(bool late) {
    return {[late](Object* owner, Fn<void(int, std::string)> go) {
        late ? void(after(owner, 0.5, [=] { go(1, "late"); })) : go(2, "now");
    }};
}

struct Actor : Container {
    Signal<int> number;
    Signal<> bell;
    bool ready = false;
    Script inner;
    ~Actor() override { told += "dead "; }

    Script nothing() {
        told += "nothing ";
        co_return;
    }
    Script at(int wait) {
        Guard guard;
        told += "begin ";
        if (wait == 0) co_await seconds(0.5);
        if (wait == 1) co_await frames(15);
        if (wait == 2) co_await tween(this, 0.5, {.x = 100, .through = {{50, 50}}}, {.ease = Ease::Linear});
        if (wait == 3) told += std::to_string(co_await number) + " ";
        if (wait == 4) co_await bell;
        if (wait == 5) co_await event(this, Changed);
        if (wait == 6) co_await until([&] { return ready; });
        if (wait == 7) co_await at(0);
        if (wait == 8) co_await (inner = at(0));
        told += "end ";
    }
    Script many() {
        for (int i = 0; i < 100000; ++i) co_await until([] { return true; });  // must not overflow the stack
        co_await nothing();
        told += "through ";
    }
    Script asks() {
        for (bool late : {false, true}) {
            const auto [number, text] = co_await answer(late);
            told += std::to_string(number) + text + " ";
        }
    }
    Script suicide(Ref<Container> parent) {
        Guard guard;
        co_await seconds(0.1);
        parent->removeAll();
        ready = true;  // still alive
        told += "still ";
        co_await seconds(0.1);
        told += "never ";
    }
    Script follows(Actor* other) {
        co_await other->at(0);
        told += "on ";
    }
};

}  // namespace

TEST_CASE("script: continues when its condition is met") {
    for (int wait = 0; wait < 9; ++wait) {
        CAPTURE(wait);
        told.clear();
        auto a = make<Actor>();
        Script s = a->at(wait);
        const std::string first = wait < 7 ? "begin " : "begin begin ";
        CHECK(told == first);
        pass(0.4);
        CHECK(told == first);
        CHECK(s.running());
        pass(0.1);
        if (wait == 3) a->number.emit(7);
        if (wait == 4) a->bell.emit();
        if (wait == 5) a->emit(Changed, Event{});
        if (wait == 6) a->ready = true, pass(0.1);
        CHECK(told == first + (wait < 3    ? "end gone "
                               : wait == 3 ? "7 end gone "
                               : wait < 7  ? "end gone "
                                           : "end gone end gone "));
        CHECK(!s.running());
        a->number.emit(8);
        a->bell.emit();
        a->emit(Changed, Event{});
        pass(1);
        CHECK(told.find("end gone ", told.find("end") + 18) == told.npos);
    }
}

TEST_CASE("script: is destroyed with its owner at every wait, its locals first") {
    for (int wait = 0; wait < 9; ++wait)
        for (bool stop : {false, true}) {
            CAPTURE(wait);
            auto a = make<Actor>();
            Script s = a->at(wait);
            pass(0.2);
            told.clear();
            if (stop) s.stop();
            CHECK(told == (!stop ? "" : wait < 7 ? "gone " : "gone gone "));
            a->ready = true;
            a = nullptr;
            CHECK(told == (wait < 7 ? "gone dead " : "gone gone dead "));
            pass(1);
            CHECK(told == (wait < 7 ? "gone dead " : "gone gone dead "));
            CHECK(!s.running());
        }
}

TEST_CASE("script: a step that destroys the owner still runs to its next wait, and is the last") {
    told.clear();
    auto parent = make<Container>();
    parent->add(make<Actor>())->suicide(parent);
    pass(1);
    CHECK(told == "still gone dead ");
}

TEST_CASE("script: waits that end at once take neither time nor stack") {
    told.clear();
    auto a = make<Actor>();
    a->many();
    CHECK(told == "nothing through ");
}

TEST_CASE("script: waits for any callback, and receives its arguments") {
    told.clear();
    auto a = make<Actor>();
    a->asks();
    CHECK(told == "2now ");
    pass(0.5);
    CHECK(told == "2now 1late ");
    a->asks();
    a = nullptr;
    pass(0.5);
    CHECK(told == "2now 1late 2now dead ");
}

TEST_CASE("script: does not wait for ever for a destroyed object") {
    struct Screen : Container {
        Signal<> closed;
        Signal<int> score;
    };
    struct Waiter : Object {
        Script on(int wait, Ref<Screen> screen) {
            const Weak<Screen> s = screen;
            screen = nullptr;
            if (wait == 0) co_await s.get()->closed;
            if (wait == 1) co_await s.get()->score;
            if (wait == 2) co_await event(s.get(), Click);
            told += "on ";
        }
    };
    for (int wait = 0; wait < 3; ++wait) {
        CAPTURE(wait);
        told.clear();
        auto w = make<Waiter>();
        auto screen = make<Screen>();
        const Script s = w->on(wait, screen);
        CHECK(s.running());
        screen = nullptr;
        CHECK(told == "");  // not while the object is being destroyed
        pass(0.1);
        CHECK(told == (wait == 0 ? "on " : ""));  // other waits on a destroyed object never end
        CHECK(!s.running());
    }
}

TEST_CASE("script: continues when the object that it waited for is destroyed") {
    told.clear();
    auto a = make<Actor>(), b = make<Actor>();
    a->follows(b.get());
    pass(0.2);
    CHECK(told == "begin ");
    b = nullptr;
    CHECK(told == "begin gone on dead ");
}
