// Flows in time that read from top to bottom:
//   Script Door::open() {
//       co_await tween(wing, 0.4f, {.x = 60});
//       co_await seconds(0.2);
//       removeFromParent();
//   }
// A script belongs to the object whose member it is (or to its first argument) and is dropped when that
// object goes.
#pragma once
#include <coroutine>
#include "platform/motion/timer.h"
#include "platform/motion/tween.h"

namespace platform {

struct seconds {
    double value;
    explicit seconds(double v) : value(v) {}
};
struct frames {
    int count;
    explicit frames(int n) : count(n) {}
};
struct until {  // looked at once a frame
    Fn<bool()> condition;
    explicit until(Fn<bool()> c) : condition(std::move(c)) {}
};

class Script {
public:
    struct promise_type;
    using Handle = std::coroutine_handle<promise_type>;
    struct State : Object {
        Handle handle;
        Weak<Object> owner;
        Signal<> ended;
    };
    struct Wait {  // hands the way to go on to whoever knows when
        Ref<State> state;
        Fn<void(State&, Fn<void()>)> arm;
        bool await_ready() const { return !arm; }
        void await_suspend(Handle) {
            arm(*state, [s = state.get()] { resume(*s); });
        }
        void await_resume() const {}
    };
    struct promise_type {
        Ref<State> state = make<State>();
        template <class T, class... A>
        explicit promise_type(T& self, A&&...) {
            if constexpr (std::is_pointer_v<T>)
                begin(self);
            else
                begin(&self);
        }
        ~promise_type();
        Script get_return_object() { return Script(state); }
        std::suspend_never initial_suspend() noexcept { return {}; }
        std::suspend_never final_suspend() noexcept { return {}; }
        void return_void() {}
        void unhandled_exception() { throw; }
        Wait await_transform(seconds s);
        Wait await_transform(frames f);
        Wait await_transform(until u);
        Wait await_transform(const Ref<Tween>& t);
        Wait await_transform(const Script& s);
        template <class... A>
        Wait await_transform(Signal<A...>& signal) {  // its next time
            return {state, [&signal](State& s, Fn<void()> go) { signal.once(&s, [go](A...) { go(); }); }};
        }

    private:
        void begin(Object* owner);
    };
    bool running() const { return bool(state_->handle); }
    void stop();  // from outside, never from within itself

private:
    explicit Script(Ref<State> s) : state_(std::move(s)) {}
    static void resume(State& s);
    Ref<State> state_;
};
void sweepScripts();  // the frame loop calls it: drops those whose object has gone
void dropScripts();

}  // namespace platform
