#include "platform/motion/timer.h"
#include <algorithm>
#include <functional>
#include "platform/base/bound.h"

namespace platform {
namespace {

struct Timer;
std::vector<Timer*> timers;  // by their ids
int lastId = 0;
std::vector<Timer*>::iterator place(int id);

// What is due in this frame, as a heap: the earliest comes first.
using Turn = std::pair<double, int>;  // when, and whose
std::vector<Turn> turns;
bool stepping = false;

struct Timer final : Bound {
    int id = ++lastId;
    double at, period;  // period 0: once
    int64_t frame;      // above 0: waits for this frame instead
    Fn<void()> f;
    Timer(Object* owner, double at, double period, int64_t frame, Fn<void()> f)
        : Bound(owner), at(at), period(period), frame(frame), f(std::move(f)) {
        timers.push_back(this);
    }
    ~Timer() override { timers.erase(place(id)); }
    void ownerGone() override { delete this; }
    bool due() const { return frame ? gameFrame() >= frame : reached(at); }
    void queue() const {
        if (!due()) return;
        turns.push_back({at, id});
        std::push_heap(turns.begin(), turns.end(), std::greater<Turn>());
    }
};
std::vector<Timer*>::iterator place(int id) {
    return std::lower_bound(timers.begin(), timers.end(), id,
                            [](const Timer* t, int id) { return t->id < id; });
}
Timer* find(int id) {
    const auto found = place(id);
    return found != timers.end() && (*found)->id == id ? *found : nullptr;
}

}  // namespace

int after(Object* owner, double seconds, Fn<void()> f) {
    const auto* t = new Timer(owner, dueTime() + seconds, 0, 0, std::move(f));
    if (stepping && seconds >= 1e-3) t->queue();  // a chain of short delays takes no longer than its parts
    return t->id;
}
int afterFrames(Object* owner, int frames, Fn<void()> f) {
    return (new Timer(owner, gameTime(), 0, gameFrame() + std::max(frames, 1), std::move(f)))->id;
}
int every(Object* owner, double seconds, Fn<void()> f) {
    seconds = std::max(seconds, 1e-3);
    return (new Timer(owner, dueTime() + seconds, seconds, 0, std::move(f)))->id;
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
    // In the order they are due, each as often as it is due. What is added meanwhile without a delay waits
    // for the next frame.
    stepping = true;
    turns.clear();
    for (const Timer* t : timers) t->queue();
    while (!turns.empty()) {
        std::pop_heap(turns.begin(), turns.end(), std::greater<Turn>());
        const auto [at, id] = turns.back();
        turns.pop_back();
        Timer* const t = find(id);
        if (!t) continue;  // cancelled meanwhile
        const Fn<void()> f = t->f;
        const Ref<Object> keep = t->owner();
        const Due due(t->frame ? gameTime() : at);
        if (t->period > 0)
            t->at += t->period;
        else
            delete t;
        f();
        if (const Timer* again = find(id)) again->queue();
    }
    stepping = false;
}

}  // namespace platform
