// Something in time that ends with an object: a timer, a tween, a script.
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
    Bound *next_, **link_;
};

}  // namespace platform
