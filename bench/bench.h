// What the program promises about speed. One more promise is one more BUDGET, in any file of this folder:
//
//     BUDGET("idle frame, 300 objects", 0.1, "ms") {
//         ...set the scene...
//         return median(100, [&] { stage->render(); });
//     }
#pragma once
#include <algorithm>
#include <chrono>
#include <vector>
#include "platform/platform.h"

using namespace platform;

struct Budget {
    const char *name, *unit;
    double limit;
    double (*measure)();
    Budget(const char* name, double limit, const char* unit, double (*measure)());
};
#define BENCH_JOIN2(a, b) a##b
#define BENCH_JOIN(a, b) BENCH_JOIN2(a, b)
#define BUDGET(name, limit, unit)                                                                       \
    static double BENCH_JOIN(measure, __LINE__)();                                                      \
    static const Budget BENCH_JOIN(budget, __LINE__)(name, limit, unit, BENCH_JOIN(measure, __LINE__)); \
    static double BENCH_JOIN(measure, __LINE__)()

template <class F>
double milliseconds(F f) {
    const auto start = std::chrono::steady_clock::now();
    f();
    return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();
}
inline double middle(std::vector<double> all) {
    std::nth_element(all.begin(), all.begin() + std::ptrdiff_t(all.size() / 2), all.end());
    return all[all.size() / 2];
}
// Milliseconds: the middle one of so many rounds. Of nine such figures the lowest, since somebody else's work
// on this machine slows some of them, not all.
template <class F>
double median(int rounds, F f) {
    double best = 1e9;
    for (int k = 0; k < 9; ++k) {
        std::vector<double> all;
        for (int i = 0; i < rounds; ++i) all.push_back(milliseconds(f));
        best = std::min(best, middle(all));
    }
    return best;
}
// Our time by theirs. Both take turns, so that a busy machine slows both.
template <class F, class G>
double ratio(int rounds, F ours, G theirs) {
    std::vector<double> all;
    for (int i = 0; i < rounds; ++i) {
        const double a = milliseconds(ours);
        all.push_back(a / milliseconds(theirs));
    }
    return middle(all);
}
