// Work in background threads. The owner's handler runs on the main thread, in the next frame, unless the
// owner has gone.
#pragma once
#include "platform/base/object.h"

namespace platform {

struct Job {  // made and destroyed by the main thread
    Job();
    virtual ~Job();
    virtual void work() = 0;
    virtual bool wanted() const { return true; }  // false: it is dropped if it has not begun
    virtual void done() = 0;
    int number = 0;  // in the order of startJob()
};
void startJob(Job*);
void finishJob(Job*);  // hands over a job that another thread has done, such as the network's
void deliverJobs();    // the frame loop calls it
int pendingJobs();     // not delivered yet; web requests count
// Wait until one job, or all but `except`, can be delivered. False: that took too long.
bool awaitJob(double seconds);
bool awaitJobs(double seconds, int except = 0);

// inBackground(this, [bytes] { return decodePicture(...); }, [this](Ref<Bitmap> b) { ... });
template <class Work, class Done>
void inBackground(Object* owner, Work work, Done done) {
    using Result = decltype(work());
    struct Task final : Job {
        Weak<Object> owner;
        Work compute;
        Done deliver;
        Result result{};
        Task(Object* owner, Work work, Done done)
            : owner(owner), compute(std::move(work)), deliver(std::move(done)) {}
        void work() override { result = compute(); }
        bool wanted() const override { return bool(owner); }
        void done() override {
            if (Ref<Object> keep = owner.lock()) deliver(std::move(result));
        }
    };
    startJob(new Task(owner, std::move(work), std::move(done)));
}

}  // namespace platform
