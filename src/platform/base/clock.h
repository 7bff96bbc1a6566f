// The game's clock and random numbers. All code takes time and chance from here, so that tests can set them.
#pragma once
#include <cstdint>

namespace platform {

double gameTime();               // seconds since the start; moves only from frame to frame
int64_t gameFrame();             // frames since the start
double dueTime();                // when what runs now was due: up to a frame before gameTime()
bool reached(double time);       // gameTime() >= time, give or take a microsecond
int64_t wallTime();              // milliseconds since 1970; setting the system's clock does not move it
void setWallTime(int64_t now);   // from here on it moves with the game's clock
void startClock();               // the program calls it once, at its start
void moveClock(double seconds);  // the frame loop calls it

// Set while a callback runs: the time at which it was due. Delays and tweens that it starts count from there,
// not from the frame, so that a chain of them takes as long as its parts at any frame rate.
class Due {
public:
    explicit Due(double time);
    ~Due();
    Due(const Due&) = delete;
    Due& operator=(const Due&) = delete;

private:
    const double before_;
};

class Random {
public:
    explicit Random(uint64_t seed) : state_(seed) {}
    uint32_t next();
    int whole(int from, int to);  // both included
    double real(double from = 0, double to = 1);

private:
    uint64_t state_;
};
Random& dice();

}  // namespace platform
