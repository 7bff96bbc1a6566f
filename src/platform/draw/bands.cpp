#include "platform/draw/render.h"
#include <atomic>
#include <condition_variable>
#include <mutex>
#include <thread>

namespace platform {

// ---- band threads: each takes the next job until none is left -------------------------------------
namespace {
thread_local bool working = false;  // on a job. What that one shares out runs on the same thread
struct Bands {
    std::vector<std::thread> threads;
    std::mutex mutex;
    std::condition_variable go, done;
    const std::function<void(int)>* job = nullptr;
    std::atomic<int> next{0};
    int total = 0, round = 0, busy = 0;
    bool quit = false;
    void work() {
        working = true;
        for (int i = next.fetch_add(1); i < total; i = next.fetch_add(1)) (*job)(i);
        working = false;
    }
    void stop() {
        {
            std::lock_guard lock(mutex);
            quit = true;
        }
        go.notify_all();
        for (auto& t : threads) t.join();
        threads.clear();
        quit = false;
    }
    void start(int count) {
        stop();
        for (int k = 1; k < count; ++k)
            threads.emplace_back([this, seen = round]() mutable {
                std::unique_lock lock(mutex);
                for (;;) {
                    go.wait(lock, [&] { return quit || round != seen; });
                    if (quit) return;
                    seen = round;
                    lock.unlock();
                    work();
                    lock.lock();
                    if (--busy == 0) done.notify_one();
                }
            });
    }
    ~Bands() { stop(); }
} bands;
}  // namespace
void setBandThreads(int count) { bands.start(count); }
void parallel(int jobs, const std::function<void(int)>& job) {
    if (bands.threads.empty() || jobs < 2 || working) {
        for (int i = 0; i < jobs; ++i) job(i);
        return;
    }
    {
        std::lock_guard lock(bands.mutex);
        bands.job = &job;
        bands.total = jobs;
        bands.next = 0;
        bands.busy = int(bands.threads.size());
        ++bands.round;
    }
    bands.go.notify_all();
    bands.work();
    std::unique_lock lock(bands.mutex);
    bands.done.wait(lock, [] { return bands.busy == 0; });
}

}  // namespace platform
