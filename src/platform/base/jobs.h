// Work off the main thread. The owner's handler runs on the main thread, in the next frame; never if the
// owner has gone.
#pragma once
#include "platform/base/object.h"

namespace platform {

struct Job {  // of the main thread's making, and ended there
    Job();
    virtual ~Job();
    virtual void work() = 0;
    virtual bool wanted() const { return true; }  // if not, it need not begin
    virtual void done() = 0;
    int number = 0;  // in the order of startJob()
};
void startJob(Job*);
void finishJob(Job*);  // for threads of their own (network): hand over a finished one
void deliverJobs();    // the frame loop calls it
int pendingJobs();     // whose end is still to come; web requests count
// Returns as soon as a finished one waits to be delivered, or after that time.
bool awaitJob(double seconds);
bool awaitJobs(double seconds, int but = 0);  // likewise, as soon as all of them do, but for so many

// inBackground(this, [bytes] { return decodePicture(...); }, [this](Ref<Bitmap> b) { ... });
template <class W, class D>
void inBackground(Object* owner, W work, D done) {
    using R = decltype(work());
    struct Task final : Job {
        Weak<Object> owner;
        W w;
        D d;
        R result{};
        Task(Object* o, W w, D d) : owner(o), w(std::move(w)), d(std::move(d)) {}
        void work() override { result = w(); }
        bool wanted() const override { return bool(owner); }
        void done() override {
            if (Ref<Object> keep = owner.lock()) d(std::move(result));
        }
    };
    startJob(new Task(owner, std::move(work), std::move(done)));
}

}  // namespace platform
