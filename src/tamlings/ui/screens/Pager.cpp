#include "tamlings/ui/screens/PagedView.h"

namespace tamlings {

void Pager::addArrows(const Ref<core::UIBitmapButton>& previous, const Ref<core::UIBitmapButton>& next) {
    previous_ = previous;
    next_ = next;
    previous->resetOnRemoved = next->resetOnRemoved = false;
    previous->on(Click, this, [this] { turn(-1); });
    next->on(Click, this, [this] { turn(1); });
    // Between its cells the pointer is on what lies behind them, so the list alone would not hear it there.
    on(AddedToStage, this, [this] {
        stage()->off(Wheel, this);
        stage()->on(Wheel, this, [this](PointerEvent& e) { wheel(e); });
    });
    goTo(top_);
}
// Whether the pointer is on the list itself or on its ground, and not on something that lies above them. What
// takes no clicks is not turned either.
static bool reaches(const Pager& list, const PointerEvent& e) {
    if (!list.localBounds().has(list.toLocal(e.stage))) return false;
    if (list.contains(e.target.get())) return true;
    for (const Container* ground = list.parent(); ground != list.stage(); ground = ground->parent()) {
        if (!ground->pointerChildren) return false;
        if (ground == e.target.get()) return true;
    }
    return false;
}
void Pager::wheel(const PointerEvent& e) {
    if (!stage() || !visible || !reaches(*this, e)) return;
    wheeled_ += e.wheel;
    const int by = wheeled_ > 0 ? -1 : 1;
    const auto& arrow = by < 0 ? previous_ : next_;
    if (arrow->disabled() || !arrow->visible) wheeled_ = 0;
    if (std::abs(wheeled_) < 1) return;
    wheeled_ = 0;
    turn(by);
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
    // What is gone from the end of the list takes its page with it, and no more.
    const int last = step ? length - page_ : (length - 1) / page_ * page_;
    goTo(top_ < length ? top_ : last);
}
void Pager::goTo(int top) {
    top_ = std::max(0, top);
    fill();
    if (!next_) return;
    // Where there may be more, a full page is not the end.
    const int known = length_ + (mayHaveMore ? 1 : 0);
    previous_->visible = next_->visible = showsArrows || known > page_;
    previous_->setDisabled(top_ <= 0);
    next_->setDisabled(top_ + page_ >= known);
}

}  // namespace tamlings
