/*
 * Runs a script's coroutine from wait to wait. Each wait passes a callback to a timer, tween,
 * signal or other script; calling it clears the current Waiting and resumes the frame. Finishing
 * and dropping both lead to end(), which destroys the frame and then tells whoever waits for this
 * script.
 */
#include "platform/motion/script.h"
#include "platform/motion/timer.h"

namespace platform {

Wait<> seconds(double time) {
    return {[time](Object* owner, Fn<void()> go) { after(owner, time, go); }};
}
Wait<> frames(int count) {
    return {[count](Object* owner, Fn<void()> go) { afterFrames(owner, count, go); }};
}
// Looks at once, then every frame. The lambda copies both functions, since the references end with
// this call.
static void goWhen(Object* owner, const Fn<bool()>& condition, const Fn<void()>& go) {
    if (condition())
        go();
    else
        afterFrames(owner, 1, [=] { goWhen(owner, condition, go); });
}
Wait<> until(Fn<bool()> condition) {
    return {[condition](Object* owner, Fn<void()> go) { goWhen(owner, condition, go); }};
}

bool Script::running() const { return run_ && !run_->over(); }
void Script::stop() {
    if (run_) run_->drop();
}
Script::promise_type::Awaiter<> Script::promise_type::await_transform(Ref<Tween> tween) {
    return {run.get(), {[tween](Object* owner, Fn<void()> go) {
                if (tween->running())
                    tween->ended.once(owner, go);
                else
                    go();
            }}};
}
Script::promise_type::Awaiter<> Script::promise_type::await_transform(Script script) {
    // Lets end() drop the awaited script together with this one.
    run->inner = script.run_;
    return {run.get(), {[script](Object* owner, Fn<void()> go) {
                if (script.running())
                    script.run_->ended.once(owner, go);
                else
                    go();
            }}};
}

void ScriptRun::run() {
    const Ref<ScriptRun> self(this);
    const Ref<Object> keep(owner());  // a step is never cut off in the middle
    inside_ = true;
    // A wait that ends while it is being started only clears waiting_, because inside_ is set; the
    // loop then resumes the frame instead of nesting another run().
    do {
        inner = nullptr;
        waiting_ = nullptr;
        frame_.resume();
    } while (!dropped_ && !frame_.done() && !waiting_);  // a wait may be over at once
    inside_ = false;
    if (dropped_ || frame_.done()) end();
}
ScriptRun::Waiting* ScriptRun::wait() {
    // After a drop in mid-step this stays null, so the awaiter starts nothing and run() goes on to
    // end().
    if (!dropped_) waiting_ = make<Waiting>(this);
    return waiting_.get();
}
void ScriptRun::waitOver() {
    waiting_ = nullptr;
    if (!inside_ && owner()) run();
}
void ScriptRun::Waiting::abandoned(bool goOn) {
    // In the next frame: whatever was to end this wait may be in the middle of its destructor.
    afterFrames(this, 1, [this, goOn] { goOn ? over() : run->drop(); });
}
void ScriptRun::drop() {
    if (!frame_) return;
    // A running coroutine must not be destroyed, so run() does it once the frame has suspended.
    if (inside_) {
        dropped_ = true;
        return;
    }
    end();
}
void ScriptRun::end() {
    const Ref<ScriptRun> self(this);
    waiting_ = nullptr;
    const Ref<ScriptRun> awaited = std::exchange(inner, nullptr);
    if (awaited) awaited->drop();
    // frame_ is null before the locals are destroyed, so a drop() from their destructors returns
    // at once.
    std::exchange(frame_, nullptr).destroy();
    ended.emit();
}

}  // namespace platform
