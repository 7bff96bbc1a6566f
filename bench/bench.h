// Speed limits that the program must keep. Add one in any file of this folder:
//
//     BUDGET("a roster of 3,000 creatures arrives", 50, "ms") {
//         ...make it...
//         return steady(9, [&] { read(roster); });
//     }
//
// Limits for whole frames are measured in copies of the screen: see frames.h.
#pragma once
#include <algorithm>
#include <chrono>
#include <cmath>
#include <functional>
#include <string>
#include <vector>
#include "platform/platform.h"

using namespace platform;

struct Budget {
    std::string name, unit;
    double limit;
    std::function<double()> measure;
};
std::vector<Budget>& budgets();
inline std::string remark;  // printed after the figure

struct OneBudget {
    OneBudget(const char* name, double limit, const char* unit, double (*measure)()) {
        budgets().push_back({name, unit, limit, measure});
    }
};
#define BENCH_JOIN2(a, b) a##b
#define BENCH_JOIN(a, b) BENCH_JOIN2(a, b)
#define BUDGET(name, limit, unit)                                                                          \
    static double BENCH_JOIN(measure, __LINE__)();                                                         \
    static const OneBudget BENCH_JOIN(budget, __LINE__)(name, limit, unit, BENCH_JOIN(measure, __LINE__)); \
    static double BENCH_JOIN(measure, __LINE__)()

template <class F>
double milliseconds(F f) {
    const auto start = std::chrono::steady_clock::now();
    f();
    return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();
}
// The value that this share of the list is below.
inline double quantile(std::vector<double> all, double share) {
    const auto at = all.begin() + std::ptrdiff_t(double(all.size() - 1) * share);
    std::nth_element(all.begin(), at, all.end());
    return *at;
}
// The time in milliseconds that 19 of 20 rounds keep. It is the best of nine such measurements, because other
// programs slow only some of them.
template <class F>
double steady(int rounds, F f) {
    double best = 1e9;
    for (int k = 0; k < 9; ++k) {
        std::vector<double> all;
        for (int i = 0; i < rounds; ++i) all.push_back(milliseconds(f));
        best = std::min(best, quantile(all, 0.95));
    }
    return best;
}
// Our time divided by theirs. The two take turns, so that a busy machine slows both.
template <class F, class G>
double ratio(int rounds, F ours, G theirs) {
    std::vector<double> all, own;
    for (int i = 0; i < rounds; ++i) {
        own.push_back(milliseconds(ours));
        all.push_back(own.back() / milliseconds(theirs));
    }
    remark = Value(std::round(quantile(own, 0.5) * 100) / 100).toText() + " ms";
    return quantile(all, 0.5);
}
