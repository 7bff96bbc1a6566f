// What is left of a time. It goes by the clock on the wall, so also while the machine sleeps.
//   Countdown heal{player->secondsUntilHeal()};
//   text([=] { return formatTime(heal.left()); }, 60, 40, 14);
#pragma once
#include <algorithm>
#include "platform/base/clock.h"

namespace core {

class Countdown {
public:
    explicit Countdown(double seconds = 0) : end_(platform::wallTime() + int64_t(seconds * 1000)) {}
    int64_t left() const {  // whole seconds: it says 1 until it is over
        return std::max<int64_t>(0, end_ - platform::wallTime() + 999) / 1000;
    }
    bool over() const { return left() == 0; }

private:
    int64_t end_;  // ms since 1970
};

}  // namespace core
