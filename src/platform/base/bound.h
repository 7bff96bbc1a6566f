// Base of what runs in time and ends with an object: timers, tweens, scripts, web requests.
#pragma once
#include "platform/base/object.h"

namespace platform {

class Bound {
public:
    Bound(const Bound&) = delete;
    Bound& operator=(const Bound&) = delete;
    Object* owner() const noexcept { return cell_->object; }

protected:
    explicit Bound(const Object* owner);
    virtual ~Bound();
    virtual void ownerGone() = 0;  // the owner is still whole: none of its destructors has run

private:
    friend struct WeakCell;
    void unlink() noexcept;
    WeakCell* cell_;
    Bound *next_, **link_;  // in the list of all that end with the same object; what points to this one
};

}  // namespace platform
