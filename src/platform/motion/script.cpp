#include "platform/motion/script.h"
#include "platform/motion/timer.h"

namespace platform {

Wait<> seconds(double n) {
    return {[n](Object* owner, Fn<void()> go) { after(owner, n, go); }};
}
Wait<> frames(int n) {
    return {[n](Object* owner, Fn<void()> go) { afterFrames(owner, n, go); }};
}
static void look(Object* owner, const Fn<bool()>& condition, const Fn<void()>& go) {
    if (condition())
        go();
    else
        afterFrames(owner, 1, [=] { look(owner, condition, go); });
}
Wait<> until(Fn<bool()> condition) {
    return {[condition](Object* owner, Fn<void()> go) { look(owner, condition, go); }};
}

bool Script::running() const { return run_ && !run_->over(); }
void Script::stop() {
    if (run_) run_->drop();
}
Script::promise_type::Awaiter<> Script::promise_type::await_transform(Ref<Tween> t) {
    return {run.get(), {[t](Object* owner, Fn<void()> go) {
                if (t->running())
                    t->ended.once(owner, go);
                else
                    go();
            }}};
}
Script::promise_type::Awaiter<> Script::promise_type::await_transform(Script s) {
    run->inner = s.run_;
    return {run.get(), {[s](Object* owner, Fn<void()> go) {
                if (s.running())
                    s.run_->ended.once(owner, go);
                else
                    go();
            }}};
}

void ScriptRun::run() {
    const Ref<ScriptRun> self(this);
    const Ref<Object> keep(owner());  // a step is never cut off in the middle
    inside_ = true;
    do {
        inner = nullptr;
        waiting_ = nullptr;
        frame_.resume();
    } while (!dropped_ && !frame_.done() && !waiting_);  // what it waits for may have happened at once
    inside_ = false;
    if (dropped_ || frame_.done()) end();
}
ScriptRun::Waiting* ScriptRun::wait() {
    if (!dropped_) waiting_ = make<Waiting>(this);
    return waiting_.get();
}
void ScriptRun::waitOver() {
    waiting_ = nullptr;
    if (!inside_ && owner()) run();
}
void ScriptRun::Waiting::inVain(bool goOn) {
    // Not at once: what was to end the wait may be in the middle of its own end.
    afterFrames(this, 1, [this, goOn] { goOn ? over() : run->drop(); });
}
void ScriptRun::drop() {
    if (!frame_) return;
    if (inside_) {
        dropped_ = true;
        return;
    }
    end();
}
void ScriptRun::end() {
    const Ref<ScriptRun> self(this);
    waiting_ = nullptr;
    if (const Ref<ScriptRun> i = std::exchange(inner, nullptr)) i->drop();
    std::exchange(frame_, nullptr).destroy();
    ended.emit();
}

}  // namespace platform
