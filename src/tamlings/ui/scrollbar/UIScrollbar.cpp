#include "tamlings/ui/scrollbar/UIScrollbar.h"
#include <algorithm>

namespace tamlings {

constexpr int across = 13;         // also the height of an arrow
constexpr float top = across + 3;  // where the thumb begins, inside the track's edge

UIScrollbar::UIScrollbar(int height) : track_(float(height) - 2), thumb_(make<core::UIBitmapButton>()) {
    visible = false;
    frame("ScrollbarBG", 0, top - 1, across, float(height));
    add(thumb_);
    thumb_->on(Press, this, [this](PointerEvent& e) { grip_ = e.local().y; });
    on(AddedToStage, this, [this] {
        stage()->off(Move, this);
        stage()->on(Move, this, [this] { drag(); });
    });
    arrow("ScrollbarArrowUp", 0, -20);
    arrow("ScrollbarArrowDown", top + float(height) + 1, 20);
}
void UIScrollbar::arrow(const char* name, float y, float step) {
    auto b = put(make<core::UIBitmapButton>(picture(name)), 0, y);
    b->on(Press, this, [this, step, b = b.get()] {
        scrollTo(content_->scroll.y + step);
        cancel(repeating_);
        repeating_ = every(this, 0.5, [this, step, b] {
            if (!stage() || !b->contains(stage()->pressed())) return cancel(repeating_);
            scrollTo(content_->scroll.y + step);
            repeatEvery(repeating_, 0.04);
        });
    });
}
void UIScrollbar::drag() {
    if (!stage() || !thumb_->contains(stage()->pressed())) return;
    const float at = toLocal(stage()->pointer()).y - grip_ - top;
    scrollTo(at / way_ * farthest_);
}
void UIScrollbar::scrollTo(float offset) {
    if (!visible) return;
    content_->scroll.y = std::clamp(offset, 0.f, farthest_);
    thumb_->y = top + content_->scroll.y / farthest_ * way_;
}
void UIScrollbar::linkContent(Ref<Container> content, float w, float h) {
    if (content_) {
        content_->clipped = false;
        if (content_->parent()) content_->parent()->off(Wheel, this);
    }
    content_ = std::move(content);
    const float whole = content_ ? content_->localBounds().bottom() : 0;
    visible = whole > h;
    if (!visible) return;
    content_->clipped = true;
    content_->scroll = {0, 0, w, h};
    farthest_ = whole - h;
    const auto thumb = stretched("ScrollbarThumb", across, int(track_ * h / whole));
    thumb_->setPicture(thumb);
    way_ = std::max(1.f, track_ - float(thumb->height()));
    scrollTo(0);
    content_->parent()->on(Wheel, this,
                           [this](PointerEvent& e) { scrollTo(content_->scroll.y - e.wheel * 40); });
}

}  // namespace tamlings
