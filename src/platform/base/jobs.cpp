#include "platform/base/jobs.h"
#include <algorithm>
#include <chrono>
#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>

namespace platform {
namespace {

struct Pool {
    std::vector<std::thread> threads;
    std::mutex mutex;
    std::condition_variable work, ready;
    std::deque<Job*> todo;
    std::vector<Job*> finished;
    int busy = 0;
    bool quit = false;

    void start() {
        const unsigned count = std::clamp(std::thread::hardware_concurrency(), 2u, 4u);
        while (threads.size() < count) threads.emplace_back([this] { run(); });
    }
    void run() {
        std::unique_lock lock(mutex);
        for (;;) {
            work.wait(lock, [&] { return quit || !todo.empty(); });
            if (quit) return;
            Job* job = todo.front();
            todo.pop_front();
            ++busy;
            lock.unlock();
            job->work();
            lock.lock();
            --busy;
            finished.push_back(job);
            ready.notify_all();
        }
    }
    void end() {
        std::unique_lock lock(mutex);
        quit = true;
        work.notify_all();
        // A job may hang on a slow disk or server. The program ends without it, and leaves what it uses.
        const bool idle = ready.wait_for(lock, std::chrono::seconds(1), [&] { return busy == 0; });
        lock.unlock();
        for (auto& thread : threads) idle ? thread.join() : thread.detach();
        // Jobs that are left are never destroyed: what they hold may need timers and tweens, which have gone.
    }
};
Pool& pool = *new Pool;
struct End {
    ~End() { pool.end(); }
} atTheEnd;

int pending = 0, last = 0;

}  // namespace

Job::Job() { ++pending; }
Job::~Job() { --pending; }
int pendingJobs() { return pending; }
void startJob(Job* job) {
    pool.start();
    job->number = ++last;
    {
        std::lock_guard lock(pool.mutex);
        pool.todo.push_back(job);
    }
    pool.work.notify_one();
}
void finishJob(Job* job) {
    std::lock_guard lock(pool.mutex);
    pool.finished.push_back(job);
    pool.ready.notify_all();
}
void deliverJobs() {
    std::vector<Job*> finished;
    {
        std::lock_guard lock(pool.mutex);
        finished.swap(pool.finished);
        const auto unwanted =
            std::stable_partition(pool.todo.begin(), pool.todo.end(), [](Job* job) { return job->wanted(); });
        finished.insert(finished.end(), unwanted, pool.todo.end());
        pool.todo.erase(unwanted, pool.todo.end());
    }
    // Jobs that ended in the same frame are delivered in the order in which they were started.
    std::stable_sort(finished.begin(), finished.end(), [](Job* a, Job* b) { return a->number < b->number; });
    for (Job* job : finished) {
        job->done();
        delete job;
    }
}
static bool awaitFinished(double seconds, size_t count) {
    std::unique_lock lock(pool.mutex);
    return pool.ready.wait_for(lock, std::chrono::duration<double>(seconds),
                               [count] { return pool.finished.size() >= count; });
}
bool awaitJob(double seconds) { return awaitFinished(seconds, 1); }
bool awaitJobs(double seconds, int except) {
    return awaitFinished(seconds, size_t(std::max(pending - except, 0)));
}

}  // namespace platform
