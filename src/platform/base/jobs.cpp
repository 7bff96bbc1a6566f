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
    std::mutex m;
    std::condition_variable work, ready;
    std::deque<Job*> todo;
    std::vector<Job*> finished;
    int busy = 0;
    bool quit = false;

    void start() {
        for (unsigned n = std::clamp(std::thread::hardware_concurrency(), 2u, 4u); threads.size() < n;)
            threads.emplace_back([this] { run(); });
    }
    void run() {
        std::unique_lock l(m);
        for (;;) {
            work.wait(l, [&] { return quit || !todo.empty(); });
            if (quit) return;
            Job* j = todo.front();
            todo.pop_front();
            ++busy;
            l.unlock();
            j->work();
            l.lock();
            --busy;
            finished.push_back(j);
            ready.notify_all();
        }
    }
    void end() {
        std::unique_lock l(m);
        quit = true;
        work.notify_all();
        // One may wait for an answer from far away. The program does not; what it still uses stays.
        const bool idle = ready.wait_for(l, std::chrono::seconds(1), [&] { return busy == 0; });
        std::vector<Job*> left(todo.begin(), todo.end());
        left.insert(left.end(), finished.begin(), finished.end());
        todo.clear();
        finished.clear();  // the one that is still busy may come in here at any time
        l.unlock();
        for (auto& t : threads) idle ? t.join() : t.detach();
        for (Job* j : left) delete j;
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
void startJob(Job* j) {
    pool.start();
    j->number = ++last;
    {
        std::lock_guard l(pool.m);
        pool.todo.push_back(j);
    }
    pool.work.notify_one();
}
void finishJob(Job* j) {
    std::lock_guard l(pool.m);
    pool.finished.push_back(j);
    pool.ready.notify_all();
}
void deliverJobs() {
    std::vector<Job*> finished;
    {
        std::lock_guard l(pool.m);
        finished.swap(pool.finished);
        const auto unwanted =
            std::stable_partition(pool.todo.begin(), pool.todo.end(), [](Job* j) { return j->wanted(); });
        finished.insert(finished.end(), unwanted, pool.todo.end());
        pool.todo.erase(unwanted, pool.todo.end());
    }
    // What ended together comes in the order in which it began, whichever thread was faster.
    std::stable_sort(finished.begin(), finished.end(), [](Job* a, Job* b) { return a->number < b->number; });
    for (Job* j : finished) {
        j->done();
        delete j;
    }
}
static bool awaitFinished(double seconds, size_t count) {
    std::unique_lock l(pool.m);
    return pool.ready.wait_for(l, std::chrono::duration<double>(seconds),
                               [count] { return pool.finished.size() >= count; });
}
bool awaitJob(double seconds) { return awaitFinished(seconds, 1); }
bool awaitJobs(double seconds, int but) { return awaitFinished(seconds, size_t(std::max(pending - but, 0))); }

}  // namespace platform
