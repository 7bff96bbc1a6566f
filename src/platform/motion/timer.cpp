#include "platform/motion/timer.h"
#include <algorithm>
#include <utility>
#include <vector>

namespace platform {
namespace {
struct Timer {
    int id;
    double at, period;
    int frames;  // above 0: counts frames instead
    Weak<Object> owner;
    Fn<void()> f;
};
std::vector<Timer> timers;
int lastId = 0;

int add(Object* owner, double wait, double period, int frames, Fn<void()> f) {
    timers.push_back({++lastId, gameTime() + wait, period, frames, owner, std::move(f)});
    return lastId;
}
void fire(size_t i) {
    Timer& t = timers[i];
    auto f = t.f;
    Ref<Object> keep = t.owner.lock();
    if (!keep || t.period <= 0)
        t.f = nullptr;
    else
        t.at += t.period;
    if (keep) f();
}
}  // namespace

int after(Object* owner, float seconds, Fn<void()> f) {
    return add(owner, double(seconds), 0, 0, std::move(f));
}
int every(Object* owner, float seconds, Fn<void()> f) {
    const double period = std::max(double(seconds), 1e-3);
    return add(owner, period, period, 0, std::move(f));
}
int afterFrames(Object* owner, int frames, Fn<void()> f) {
    return add(owner, 0, 0, std::max(frames, 1), std::move(f));
}
void repeatEvery(int id, float seconds) {
    for (auto& t : timers)
        if (t.id == id) {
            t.at += double(seconds) - t.period;
            t.period = std::max(double(seconds), 1e-3);
        }
}
void cancel(int id) {
    for (auto& t : timers)
        if (t.id == id) t.f = nullptr;
}

void stepTimers() {
    for (size_t i = 0, n = timers.size(); i < n; ++i)
        if (timers[i].frames > 0 && --timers[i].frames == 0 && timers[i].f) fire(i);
    for (;;) {  // in the order they are due, each as often as it is due
        size_t next = timers.size();
        for (size_t k = 0; k < timers.size(); ++k)
            if (timers[k].f && !timers[k].frames && timers[k].at <= gameTime() + 1e-9 &&
                (next == timers.size() || timers[k].at < timers[next].at))
                next = k;
        if (next == timers.size()) break;
        fire(next);
    }
    std::vector<Timer> over;  // what they held may end others: only when the list is whole again
    for (auto& t : timers)
        if (!t.f || !t.owner) over.push_back(std::move(t)), t.f = nullptr;
    std::erase_if(timers, [](auto& t) { return !t.f; });
}

void dropTimers() { std::exchange(timers, {}).clear(); }

}  // namespace platform
