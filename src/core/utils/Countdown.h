// Counts down to zero by wallTime(), so also while the machine sleeps.
//   const Countdown heal{60};
//   text([=] { return formatTime(heal.left()); }, 60, 40, 14);
#pragma once
#include <algorithm>
#include "platform/base/clock.h"

namespace core {

class Countdown {
public:
    explicit Countdown(double seconds = 0) : end_(platform::wallTime() + int64_t(seconds * 1000)) {}
    int64_t left() const {  // whole seconds, rounded up: 0 only when it is over
        return std::max<int64_t>(0, end_ - platform::wallTime() + 999) / 1000;
    }
    bool over() const { return left() == 0; }

private:
    int64_t end_;  // ms since 1970
};

}  // namespace core
