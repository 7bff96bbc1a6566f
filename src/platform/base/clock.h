// The game's clock and its dice: the only sources of time and chance. A test sets both.
#pragma once
#include <cstdint>

namespace platform {

double gameTime();               // seconds since the start; moves only from frame to frame
int64_t gameFrame();             // frames since the start
double dueTime();                // when what runs now was due: up to a frame before gameTime()
bool reached(double time);       // is it that late? A millionth of a second does not matter
int64_t wallTime();              // milliseconds since 1970; never back, whoever sets the machine's clock
void setWallTime(int64_t now);   // from here on it moves with the game's clock
void startClock();               // the program calls it once, at its start
void moveClock(double seconds);  // the frame loop calls it

// What runs while it lives was due at this time. Delays and tweens that begin meanwhile count from there, so
// that a chain of them takes as long as its parts, at any frame rate.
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
