#include "platform/base/bound.h"

namespace platform {

void WeakCell::endBound() {
    while (Bound* first = bound) {
        first->unlink();
        first->ownerGone();
    }
}
Bound::Bound(const Object* owner) : cell_(owner->weakCell()), next_(cell_->bound), link_(&cell_->bound) {
    ++cell_->refs;
    if (next_) next_->link_ = &next_;
    cell_->bound = this;
}
void Bound::unlink() noexcept {
    if (!link_) return;
    *link_ = next_;
    if (next_) next_->link_ = link_;
    link_ = nullptr;
}
Bound::~Bound() {
    unlink();
    if (--cell_->refs == 0) delete cell_;
}

}  // namespace platform
