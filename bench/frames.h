// Speed limits for whole frames, as App::step() runs them, on the screens that players have. The unit is the
// time that one copy of the screen's pixels takes in the same run, so the limits hold on any machine.
//
//     FRAMES("a popup full of text opens", 20, 20) {          // copies on the small and on the large screen
//         Scene scene(screen);
//         ...add things to scene.root...
//         return scene.slowest(30, 30, [&](int frame) {       // 30 frames at 30 a second
//             if (frame == 0) open();                         // and again for each of several equal runs
//         });
//     }
#pragma once
#include <cstring>
#include <numeric>
#include <thread>
#include "bench.h"
#include "core/display/StageProxy.h"

struct Screen {
    int width, height;
    float scale;  // of the screens' content
};
constexpr Screen screens[] = {{1280, 720, 1}, {1920, 1080, 1.5f}};

struct FrameBudget {
    FrameBudget(const char* name, double small, double large, double (*measure)(const Screen&)) {
        for (const Screen& screen : screens)
            budgets().push_back(
                {std::to_string(screen.width) + " x " + std::to_string(screen.height) + ": " + name, "copies",
                 &screen == screens ? small : large, [&screen, measure] { return measure(screen); }});
    }
};
#define FRAMES(name, small, large)                                                        \
    static double BENCH_JOIN(measure, __LINE__)(const Screen&);                           \
    static const FrameBudget BENCH_JOIN(budget, __LINE__)(name, small, large,             \
                                                          BENCH_JOIN(measure, __LINE__)); \
    static double BENCH_JOIN(measure, __LINE__)([[maybe_unused]] const Screen& screen)

// The program with an empty stage, set up as the game does it.
class Scene {
public:
    explicit Scene(const Screen& screen)
        : app({.width = screen.width,
               .height = screen.height,
               .threads = std::clamp(int(std::thread::hardware_concurrency()) / 2, 1, 4)}) {
        core::StageProxy::init(*app.stage);
        core::StageProxy::resize(float(screen.width) / screen.scale, float(screen.height) / screen.scale,
                                 screen.scale);
        root = app.stage->add(make<Container>());
        root->scaleX = root->scaleY = screen.scale;
        pixels_ = size_t(screen.width) * size_t(screen.height);
        from_.resize(pixels_ * rooms, 1);
        to_ = from_;
    }
    App app;
    Ref<Container> root;

    // Waits until everything is loaded.
    void settle(double seconds = 1) {
        for (double rest = seconds; rest > 0; rest -= 1 / 30.) {
            app.step(1 / 30.);
            if (awaitJob(0.02)) rest = seconds;
        }
    }
    // The slowest frame of so many, in copies of the screen. Each frame counts with its shortest time in
    // several equal runs, because other programs do not slow the same frame each time.
    template <class F>
    double slowest(int frames, double rate, F begin, int runs = 7) {
        const std::vector<double> least = measure(frames, rate, begin, runs);
        return *std::max_element(least.begin(), least.end()) / leastCopy_;
    }
    // The average cost of a frame, for screens that nobody touches: there it is the battery that matters.
    template <class F>
    double average(int frames, double rate, F begin, int runs = 7) {
        const std::vector<double> least = measure(frames, rate, begin, runs);
        return std::accumulate(least.begin(), least.end(), 0.) / frames / leastCopy_;
    }

private:
    static constexpr size_t rooms = 6;  // copied in turn, so that they are not in the processor's cache
    size_t pixels_, turn_ = 0;
    std::vector<uint32_t> from_, to_;
    double leastCopy_ = 1e9;

    template <class F>
    std::vector<double> measure(int frames, double rate, F begin, int runs) {
        std::vector<double> least(size_t(frames), 1e9);
        leastCopy_ = 1e9;
        for (int run = 0; run < runs; ++run)
            for (int i = 0; i < frames; ++i) {
                begin(i);
                least[size_t(i)] = std::min(least[size_t(i)], milliseconds([&] { app.step(1 / rate); }));
                leastCopy_ = std::min(leastCopy_, copy());
            }
        const auto worst = std::max_element(least.begin(), least.end());
        char text[100];
        std::snprintf(text, sizeof text, "%.2f ms, frame %d; most frames %.2f ms; a copy %.2f ms", *worst,
                      int(worst - least.begin()), quantile(least, 0.5), leastCopy_);
        remark = text;
        return least;
    }
    double copy() {
        const size_t at = turn_++ % rooms * pixels_;
        return milliseconds([&] { std::memcpy(&to_[at], &from_[at], pixels_ * 4); });
    }
};
