#include "tamlings/ui/screens/PagedView.h"
#include "tamlings/ui/screens/wheel.h"

namespace tamlings {

void Pager::addArrows(const Ref<core::UIBitmapButton>& previous, const Ref<core::UIBitmapButton>& next) {
    previous_ = previous;
    next_ = next;
    previous->resetOnRemoved = next->resetOnRemoved = false;
    previous->on(Click, this, [this] { turn(-1); });
    next->on(Click, this, [this] { turn(1); });
    turnByWheel(*this, previous, next, [this](int by) { turn(by); });
    goTo(top_);
}
void Pager::turn(int by) {
    goTo(top_ + by * (step ? step : page_));
    if (by > 0) signalLoadPage.emit(top_ / page_);
}
bool Pager::onButtonOf(const DisplayObject& cell, DisplayObject& target) {
    for (DisplayObject* part = &target; part && part != &cell; part = part->parent())
        if (dynamic_cast<core::UIBitmapButton*>(part)) return true;
    return false;
}
void Pager::refill(int length) {
    length_ = length;
    // If the list has become too short for this page, go to its last page.
    const int last = step ? length - page_ : (length - 1) / page_ * page_;
    goTo(top_ < length ? top_ : last);
}
void Pager::goTo(int top) {
    top_ = std::max(0, top);
    fill();
    if (!next_) return;
    // If there may be more, a full page does not count as the last.
    const int known = length_ + (mayHaveMore ? 1 : 0);
    previous_->visible = next_->visible = showsArrows || known > page_;
    previous_->setDisabled(top_ <= 0);
    next_->setDisabled(top_ + page_ >= known);
}

}  // namespace tamlings
