#include "platform/motion/timer.h"
#include <algorithm>
#include <functional>
#include "platform/base/bound.h"

namespace platform {
namespace {

struct Timer;
std::vector<Timer*> timers;  // in the order of their ids
int lastId = 0;
std::vector<Timer*>::iterator place(int id);

// What is due in this frame, as a heap: the earliest comes first.
using Turn = std::pair<double, int>;  // when it is due, and the timer's id
std::vector<Turn> turns;
bool stepping = false;

struct Timer final : Bound {
    int id = ++lastId;
    double at, period;  // period 0: once
    int64_t frame;      // above 0: waits for this frame instead
    Fn<void()> call;
    Timer(Object* owner, double at, double period, int64_t frame, Fn<void()> call)
        : Bound(owner), at(at), period(period), frame(frame), call(std::move(call)) {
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
                            [](const Timer* timer, int id) { return timer->id < id; });
}
Timer* find(int id) {
    const auto found = place(id);
    return found != timers.end() && (*found)->id == id ? *found : nullptr;
}

}  // namespace

int after(Object* owner, double seconds, Fn<void()> call) {
    const auto* timer = new Timer(owner, dueTime() + seconds, 0, 0, std::move(call));
    if (stepping && seconds >= 1e-3) timer->queue();  // may be due in this frame, as part of a chain
    return timer->id;
}
int afterFrames(Object* owner, int frames, Fn<void()> call) {
    return (new Timer(owner, gameTime(), 0, gameFrame() + std::max(frames, 1), std::move(call)))->id;
}
int every(Object* owner, double seconds, Fn<void()> call) {
    seconds = std::max(seconds, 1e-3);
    return (new Timer(owner, dueTime() + seconds, seconds, 0, std::move(call)))->id;
}
void repeatEvery(int id, double seconds) {
    if (Timer* timer = find(id); timer && timer->period > 0) {
        seconds = std::max(seconds, 1e-3);
        timer->at += seconds - timer->period;
        timer->period = seconds;
    }
}
void cancel(int id) { delete find(id); }

void stepTimers() {
    // In the order they are due, each as often as it is due. What is added meanwhile without a delay waits
    // for the next frame.
    stepping = true;
    turns.clear();
    for (const Timer* timer : timers) timer->queue();
    while (!turns.empty()) {
        std::pop_heap(turns.begin(), turns.end(), std::greater<Turn>());
        const auto [at, id] = turns.back();
        turns.pop_back();
        Timer* const timer = find(id);
        if (!timer) continue;  // cancelled meanwhile
        const Fn<void()> call = timer->call;
        const Ref<Object> keep = timer->owner();
        const Due due(timer->frame ? gameTime() : at);
        if (timer->period > 0)
            timer->at += timer->period;
        else
            delete timer;
        call();
        if (const Timer* again = find(id)) again->queue();
    }
    stepping = false;
}

}  // namespace platform
