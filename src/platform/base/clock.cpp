#include "platform/base/clock.h"
#include <algorithm>
#include <chrono>
#include <ctime>
#include <utility>

namespace platform {

static double time = 0, setAt = 0;
static double due = -1;  // -1: what runs now was due in this frame
static int64_t frame = 0;
static int64_t wall = 0;  // the time of day as it was set at setAt; 0: the machine's own time holds

double gameTime() { return time; }
int64_t gameFrame() { return frame; }
double dueTime() { return due < 0 ? time : due; }
Due::Due(double t) : before_(std::exchange(due, std::min(t, time))) {}
Due::~Due() { due = before_; }
bool reached(double t) { return time >= t - 1e-6; }  // thirty times a thirtieth is a little less than one
void startClock() {
    time = setAt = 0;
    frame = 0;
}
void moveClock(double seconds) {
    time += seconds;
    ++frame;
}
// Since the machine's start. It goes on while the machine sleeps, and nobody can set it.
static int64_t machineTime() {
    timespec now{};
    ::clock_gettime(CLOCK_BOOTTIME, &now);
    return int64_t(now.tv_sec) * 1000 + now.tv_nsec / 1'000'000;
}
int64_t wallTime() {
    using namespace std::chrono;
    static const int64_t machineStart =
        duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count() - machineTime();
    return wall ? wall + int64_t((time - setAt) * 1000) : machineStart + machineTime();
}
void setWallTime(int64_t now) {
    wall = now;
    setAt = time;
}

uint32_t Random::next() {
    state_ += 0x9e3779b97f4a7c15u;
    uint64_t z = state_;
    z = (z ^ z >> 30) * 0xbf58476d1ce4e5b9u;
    z = (z ^ z >> 27) * 0x94d049bb133111ebu;
    return uint32_t((z ^ z >> 31) >> 32);
}
int Random::whole(int from, int to) {
    return to <= from ? from : from + int(next() * (uint64_t(int64_t(to) - from) + 1) >> 32);
}
double Random::real(double from, double to) { return from + (to - from) * next() / 4294967296.0; }
Random& dice() {
    static Random random(uint64_t(std::chrono::system_clock::now().time_since_epoch().count()));
    return random;
}

}  // namespace platform
