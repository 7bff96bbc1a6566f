// Flows in time that read from top to bottom. A script is a member function of an Object, belongs to that
// object and is dropped with it, wherever it waits: its locals go, and nothing after the wait is run.
//
//     Script Duel::open() {
//         co_await seconds(0.2);
//         co_await tween(card, 0.4, {.x = 600});
//         co_await event(card, Click);
//         int score = co_await model->scoreChanged;  // any Signal
//         co_await until([this] { return loaded; });  // looked at once a frame
//         co_await close();                           // another script
//     }
//
// A script runs at once up to its first wait. It goes on even if what it waits for is cut short: a tween is
// stopped, another script's object or a signal's sender goes away. But if the wait was to return a value,
// like the event and the score above, there is none, and the script ends there. Objects may go away during
// any wait: hold them by a Ref, not by a plain pointer.
//
// BEWARE: g++ 12 destroys temporaries within a co_await twice. Nothing that owns memory (a Ref, a string, a
// Value, a function) may be captured or put into braces there. Make it a member, or a local before the wait.
//     co_await until([answer] { return answer->come; });     // wrong, and does not compile
//     co_await until([&answer] { return answer->come; });    // right
//     co_await show({.text = name + "!"});                   // wrong, and COMPILES: it corrupts the heap
//     const Words words{.text = name + "!"};                 // right
//     co_await show(words);
#pragma once
#include <coroutine>
#include <optional>
#include <tuple>
#include "platform/motion/tween.h"

namespace platform {

// What a script can wait for: start gets a function to call when it has happened, and an owner that lives as
// long as the wait. Functions that return a Wait make anything with a callback fit for co_await:
//     Wait<HttpReply> get(std::string url) {
//         return {[url](Object* owner, auto go) { httpGet(owner, url, go); }};
//     }
template <class... R>
struct Wait {
    Fn<void(Object* owner, Fn<void(R...)> go)> start;
};
Wait<> seconds(double time);
Wait<> frames(int count);
Wait<> until(Fn<bool()> condition);
template <class F>
requires(std::is_invocable_r_v<bool, F&> && !std::is_same_v<F, Fn<bool()>>) Wait<> until(F condition) {
    static_assert(std::is_trivially_destructible_v<F>,
                  "keep what it captures in a member or a local: see above");
    return until(Fn<bool()>(condition));
}
template <class E>
Wait<E> event(The<DisplayObject> object, const EventType<E>& type) {
    return {[object = Weak(object.object), &type](Object* owner, Fn<void(E)> go) {
        if (Ref<DisplayObject> from = object.lock())
            from->on(type, owner, [from = from.get(), &type, owner, go](E& e) {
                from->off(type, owner);
                go(e);
            });
    }};
}

class ScriptRun;
class Script {
public:
    Script() = default;
    bool running() const;
    void stop();  // drops it, and the script that it waits for

    struct promise_type;

private:
    explicit Script(Ref<ScriptRun> run) : run_(std::move(run)) {}
    Ref<ScriptRun> run_;
};

// ---- how it works --------------------------------------------------------------------------------

class ScriptRun final : public Object, Bound {
public:
    ScriptRun(Object* owner, std::coroutine_handle<> frame) : Bound(owner), frame_(frame) {}
    void run();  // up to the next wait
    void drop();
    bool over() const { return !frame_; }
    Signal<> ended;

    struct Waiting : Object {  // one wait; destroyed when it is over
        ScriptRun* run;
        explicit Waiting(ScriptRun* run) : run(run) {}
        void over() { run->waitOver(); }
        void abandoned(bool goOn);  // it can never end: the script goes on, or is dropped
    };
    // Belongs to the function that ends a wait. If that is destroyed without a call, the wait is abandoned.
    struct AbandonGuard {
        Weak<Waiting> wait;
        bool goOn;
        AbandonGuard(Waiting* waiting, bool goOn) : wait(waiting), goOn(goOn) {}
        AbandonGuard(AbandonGuard&&) = default;
        ~AbandonGuard() {
            if (wait) wait.get()->abandoned(goOn);
        }
    };
    Waiting* wait();       // none: the script is dropped already
    Ref<ScriptRun> inner;  // the script that it waits for

private:
    void ownerGone() override { drop(); }
    void waitOver();
    void end();
    std::coroutine_handle<> frame_;
    Ref<Waiting> waiting_;
    bool inside_ = false, dropped_ = false;
};

struct Script::promise_type {
    template <class T, class... A>
    explicit promise_type(T& self, A&&... arguments)
        : run(make<ScriptRun>(owner(self, arguments...), handle())) {}
    Script get_return_object() { return Script(run); }
    struct Begin {
        ScriptRun* run;
        bool await_ready() noexcept { return false; }
        void await_suspend(std::coroutine_handle<>) noexcept { run->run(); }
        void await_resume() noexcept {}
    };
    Begin initial_suspend() noexcept { return {run.get()}; }
    std::suspend_always final_suspend() noexcept { return {}; }
    void return_void() noexcept {}
    void unhandled_exception() noexcept { std::terminate(); }

    template <class... R>
    struct Awaiter {
        ScriptRun* run;
        Wait<R...> what;
        std::optional<std::tuple<R...>> result{};
        bool await_ready() noexcept { return false; }
        void await_suspend(std::coroutine_handle<>) {
            if (auto* waiting = run->wait())
                what.start(waiting,
                           [this, guard = ScriptRun::AbandonGuard(waiting, sizeof...(R) == 0)](R... results) {
                               if (!guard.wait) return;
                               result.emplace(std::move(results)...);
                               guard.wait.get()->over();
                           });
        }
        auto await_resume() {
            if constexpr (sizeof...(R) == 1)
                return std::move(std::get<0>(*result));
            else if constexpr (sizeof...(R) > 1)
                return std::move(*result);
        }
    };
    template <class... R>
    Awaiter<R...> await_transform(Wait<R...> wait) {
        return {run.get(), std::move(wait)};
    }
    template <class... A>
    Awaiter<std::decay_t<A>...> await_transform(Signal<A...>& signal) {
        return {run.get(),
                {[&signal](Object* owner, Fn<void(std::decay_t<A>...)> go) { signal.once(owner, go); }}};
    }
    Awaiter<> await_transform(Ref<Tween> tween);
    Awaiter<> await_transform(Script script);

private:
    std::coroutine_handle<> handle() { return std::coroutine_handle<promise_type>::from_promise(*this); }
    // The object whose member it is; for a plain function or a lambda without captures its first argument.
    template <class T, class... A>
    static Object* owner(T& self, A&... arguments) {
        if constexpr (std::is_base_of_v<Object, T>)
            return &self;
        else if constexpr (std::is_convertible_v<T, Ref<Object>>)
            return Ref<Object>(self).get();
        else {
            static_assert(std::is_empty_v<T>,
                          "captures are gone at the first co_await: pass arguments instead");
            return owner(arguments...);
        }
    }
    Ref<ScriptRun> run;
};

}  // namespace platform
