#include "platform/base/object.h"
#include <atomic>

namespace platform {

static std::atomic<int> living{0};
Object::Object() noexcept { living.fetch_add(1, std::memory_order_relaxed); }
Object::~Object() {
    if (weak_) {
        weak_->object = nullptr;
        if (--weak_->refs == 0) delete weak_;
    }
    living.fetch_sub(1, std::memory_order_relaxed);
}
void Object::destroy() const noexcept {
    if (weak_) weak_->object = nullptr;  // weak handles are empty before any destructor runs
    refs_ = 1u << 30;                    // a Ref taken while it is torn down cannot free it twice
    delete this;
}
WeakCell* Object::weakCell() const {
    if (!weak_) weak_ = new WeakCell{const_cast<Object*>(this), 1};
    return weak_;
}
int Object::alive() noexcept { return living.load(std::memory_order_relaxed); }

}  // namespace platform
