#include "platform/motion/script.h"
#include <utility>
#include <vector>

namespace platform {

static std::vector<Ref<Script::State>> scripts;

void Script::promise_type::begin(Object* owner) {
    state->handle = Handle::from_promise(*this);
    state->owner = owner;
    scripts.push_back(state);
}
Script::promise_type::~promise_type() {
    state->handle = {};
    Ref<State> keep = state;
    keep->ended.emit();
}
void Script::resume(State& s) {
    Ref<State> keep(&s);
    // The owner stays whole until the script waits again, also when the script lets go of it.
    if (Ref<Object> owner = s.owner.lock(); owner && s.handle) s.handle.resume();
}
void Script::stop() {
    if (state_->handle) state_->handle.destroy();
}

Script::Wait Script::promise_type::await_transform(seconds s) {
    return {state, [s](State& k, Fn<void()> go) { after(&k, float(s.value), std::move(go)); }};
}
Script::Wait Script::promise_type::await_transform(frames f) {
    return {state, [f](State& k, Fn<void()> go) { afterFrames(&k, f.count, std::move(go)); }};
}
static void watch(Script::State& k, const Fn<bool()>& condition, const Fn<void()>& go) {
    if (condition()) return go();
    afterFrames(&k, 1, [&k, condition, go] { watch(k, condition, go); });
}
Script::Wait Script::promise_type::await_transform(until u) {
    if (u.condition()) return {state, nullptr};
    return {state,
            [u](State& k, Fn<void()> go) { afterFrames(&k, 1, [&k, u, go] { watch(k, u.condition, go); }); }};
}
Script::Wait Script::promise_type::await_transform(const Ref<Tween>& t) {
    if (!t->running()) return {state, nullptr};
    return {state, [t](State& k, Fn<void()> go) { t->ended.once(&k, [go](bool) { go(); }); }};
}
Script::Wait Script::promise_type::await_transform(const Script& s) {
    if (!s.running()) return {state, nullptr};
    return {state, [o = s.state_](State& k, Fn<void()> go) { o->ended.once(&k, std::move(go)); }};
}

void sweepScripts() {
    for (size_t i = 0; i < scripts.size(); ++i)
        if (Ref<Script::State> s = scripts[i]; s->handle && !s->owner) s->handle.destroy();
    std::erase_if(scripts, [](auto& s) { return !s->handle; });
}
void dropScripts() {
    for (auto& s : std::exchange(scripts, {}))
        if (s->handle) s->handle.destroy();
}

}  // namespace platform
