#include "platform/motion/timer.h"
#include <algorithm>
#include "platform/base/bound.h"

namespace platform {
namespace {

struct Timer;
std::vector<Timer*> timers;
int lastId = 0;

struct Timer final : Bound {
    int id = ++lastId;
    double at, period;  // period 0: once
    int64_t frame;      // above 0: waits for this frame instead
    Fn<void()> f;
    Timer(Object* owner, double at, double period, int64_t frame, Fn<void()> f)
        : Bound(owner), at(at), period(period), frame(frame), f(std::move(f)) {
        timers.push_back(this);
    }
    ~Timer() override { std::erase(timers, this); }
    void ownerGone() override { delete this; }
    bool due() const { return frame ? gameFrame() >= frame : reached(at); }
};
Timer* find(int id) {
    for (Timer* t : timers)
        if (t->id == id) return t;
    return nullptr;
}

}  // namespace

int after(Object* owner, double seconds, Fn<void()> f) {
    return (new Timer(owner, gameTime() + seconds, 0, 0, std::move(f)))->id;
}
int afterFrames(Object* owner, int frames, Fn<void()> f) {
    return (new Timer(owner, gameTime(), 0, gameFrame() + std::max(frames, 1), std::move(f)))->id;
}
int every(Object* owner, double seconds, Fn<void()> f) {
    seconds = std::max(seconds, 1e-3);
    return (new Timer(owner, gameTime() + seconds, seconds, 0, std::move(f)))->id;
}
void repeatEvery(int id, double seconds) {
    if (Timer* t = find(id); t && t->period > 0) {
        seconds = std::max(seconds, 1e-3);
        t->at += seconds - t->period;
        t->period = seconds;
    }
}
void cancel(int id) { delete find(id); }

void stepTimers() {
    // In the order they are due, each as often as it is due. What is added meanwhile waits for the next
    // frame.
    for (const int last = lastId;;) {
        Timer* next = nullptr;
        for (Timer* t : timers)
            if (t->id <= last && t->due() && (!next || t->at < next->at)) next = t;
        if (!next) return;
        const Fn<void()> f = next->f;
        const Ref<Object> keep = next->owner();
        if (next->period > 0)
            next->at += next->period;
        else
            delete next;
        f();
    }
}

}  // namespace platform
