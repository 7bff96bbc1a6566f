#include "platform/draw/render.h"
#include <atomic>
#include <condition_variable>
#include <mutex>
#include <thread>

namespace platform {

// ---- band threads: everybody takes the next job until none is left --------------------------------
namespace {
struct Bands {
    std::vector<std::thread> threads;
    std::mutex m;
    std::condition_variable go, done;
    const std::function<void(int)>* f = nullptr;
    std::atomic<int> next{0};
    int total = 0, round = 0, busy = 0;
    bool quit = false;
    void work() {
        for (int i; (i = next.fetch_add(1)) < total;) (*f)(i);
    }
    void stop() {
        {
            std::lock_guard l(m);
            quit = true;
        }
        go.notify_all();
        for (auto& t : threads) t.join();
        threads.clear();
        quit = false;
    }
    void start(int n) {
        stop();
        for (int k = 1; k < n; ++k)
            threads.emplace_back([this, seen = round]() mutable {
                std::unique_lock l(m);
                for (;;) {
                    go.wait(l, [&] { return quit || round != seen; });
                    if (quit) return;
                    seen = round;
                    l.unlock();
                    work();
                    l.lock();
                    if (--busy == 0) done.notify_one();
                }
            });
    }
    ~Bands() { stop(); }
} bands;
}  // namespace
void setBandThreads(int n) { bands.start(n); }
void parallel(int jobs, const std::function<void(int)>& f) {
    if (bands.threads.empty() || jobs < 2) {
        for (int i = 0; i < jobs; ++i) f(i);
        return;
    }
    {
        std::lock_guard l(bands.m);
        bands.f = &f;
        bands.total = jobs;
        bands.next = 0;
        bands.busy = int(bands.threads.size());
        ++bands.round;
    }
    bands.go.notify_all();
    bands.work();
    std::unique_lock l(bands.m);
    bands.done.wait(l, [] { return bands.busy == 0; });
}

}  // namespace platform
