#include "platform/base/jobs.h"
#include <chrono>
#include <condition_variable>
#include <mutex>
#include <thread>

namespace platform {

// ---- background jobs: made and ended on the main thread, only the work in between runs elsewhere --
namespace {
struct Pool {
    std::vector<std::thread> threads;
    std::mutex m;
    std::condition_variable cv, ready;
    std::vector<Job*> todo, finished;
    bool quit = false;
    void start() {
        if (threads.empty())
            for (int i = 0; i < 2; ++i)
                threads.emplace_back([this] {
                    std::unique_lock l(m);
                    for (;;) {
                        cv.wait(l, [&] { return quit || !todo.empty(); });
                        if (quit) return;
                        Job* j = todo.front();
                        todo.erase(todo.begin());
                        l.unlock();
                        j->work();
                        l.lock();
                        finished.push_back(j);
                        ready.notify_all();
                    }
                });
    }
    ~Pool() {
        {
            std::lock_guard l(m);
            quit = true;
        }
        cv.notify_all();
        for (auto& t : threads) t.join();
        for (auto* j : todo) delete j;
        for (auto* j : finished) delete j;
    }
} pool;
}  // namespace
static int pending = 0;
Job::Job() { ++pending; }
Job::~Job() { --pending; }
int pendingJobs() { return pending; }
void startJob(Job* j) {
    pool.start();
    {
        std::lock_guard l(pool.m);
        pool.todo.push_back(j);
    }
    pool.cv.notify_one();
}
void finishJob(Job* j) {
    std::lock_guard l(pool.m);
    pool.finished.push_back(j);
    pool.ready.notify_all();
}
void deliverJobs() {
    std::vector<Job*> f;
    {
        std::lock_guard l(pool.m);
        f.swap(pool.finished);
    }
    for (Job* j : f) {
        j->done();
        delete j;
    }
}
bool awaitJob(double seconds) {
    std::unique_lock l(pool.m);
    return pool.ready.wait_for(l, std::chrono::duration<double>(seconds), [] { return !pool.finished.empty(); });
}

}  // namespace platform
