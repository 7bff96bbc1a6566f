/*
 * Keeps the scroll offset of the content and the position of the thumb in step. Arrows, wheel and
 * dragging all end in scrollTo(), which clamps the offset and places the thumb. measure() works
 * out the ranges that this needs, when content is linked and again before painting if its height
 * has changed.
 */
#include "tamlings/ui/scrollbar/UIScrollbar.h"
#include <algorithm>
#include "tamlings/ui/buttons/Stepper.h"

namespace tamlings {

constexpr int across = 13;         // width of the bar, height of an arrow
constexpr float beside = 7;        // pixels on either side that still belong to it
constexpr float top = across + 3;  // where the thumb begins, inside the border of the track

UIScrollbar::UIScrollbar(int height)
    : track_(float(height) - 2), parts_(add(make<core::Panel>())), thumb_(make<core::UIBitmapButton>()) {
    parts_->visible = false;
    parts_->frame("ScrollbarBG", 0, top - 1, across, float(height));
    parts_->add(thumb_);
    thumb_->widen(beside, 0);
    // Where on the thumb it was pressed, so that drag() does not pull its upper edge to the
    // pointer.
    thumb_->on(Press, this, [this](PointerEvent& event) { grip_ = event.local().y; });
    // The content must not react to a pointer that strays over it meanwhile.
    parts_->on(Press, this, [this] { still_ = core::holdClicks(content_.get()); });
    on(AddedToStage, this, [this] {
        still_ = nullptr;
        // Removed first, so that coming back to the stage does not leave two listeners.
        stage()->off(Move, this);
        stage()->off(Release, this);
        stage()->on(Move, this, [this] { drag(); });
        // Heard on the stage, because the pointer may be released far from the bar.
        stage()->on(Release, this, [this] { still_ = nullptr; });
    });
    arrow("ScrollbarArrowUp", 0, -20);
    arrow("ScrollbarArrowDown", top + float(height) + 1, 20);
}
void UIScrollbar::arrow(const char* name, float y, float step) {
    const auto button = parts_->put(make<core::UIBitmapButton>(picture(name)), 0, y);
    button->widen(beside, 0);
    holdToRepeat(*button, this, [this, step] {
        if (content_) scrollTo(content_->scroll.y + step);
    });
}
void UIScrollbar::drag() {
    if (!stage() || !thumb_->contains(stage()->pressed())) return;
    const float at = toLocal(stage()->pointer()).y - grip_ - top;
    // The reverse of the last line in scrollTo(): with a way of 166 and a greatest offset of 334,
    // a thumb 83 down means 167.
    scrollTo(at / way_ * farthest_);
}
void UIScrollbar::scrollTo(float offset) {
    // Also guards the division below and the access to the content: without content the bar is
    // never needed.
    if (!needed()) return;
    content_->scroll.y = std::clamp(offset, 0.f, farthest_);
    thumb_->y = top + content_->scroll.y / farthest_ * way_;
}
void UIScrollbar::linkContent(Ref<Container> content, float width, float height) {
    // Ends the hold on the old content before it is exchanged.
    still_ = nullptr;
    if (content_) {
        content_->clipped = false;
        if (content_->parent()) content_->parent()->off(Wheel, this);
    }
    content_ = std::move(content);
    width_ = width;
    height_ = height;
    if (content_) {
        content_->scroll = {0, 0, width, height};
        // The content must already have a parent here. Listening there also catches the wheel in
        // gaps between its parts.
        content_->parent()->on(
            Wheel, this, [this](PointerEvent& event) { scrollTo(content_->scroll.y - event.wheel * 40); });
    }
    measure();
}
void UIScrollbar::measure() {
    whole_ = content_ ? content_->localBounds().bottom() : 0;
    parts_->visible = whole_ > height_;
    if (content_) content_->clipped = needed();
    if (!needed()) return;
    farthest_ = whole_ - height_;
    // The thumb takes the visible share of the track: for a window of 334 and content of 668, half
    // of 332, so 166.
    const auto thumb = stretched("ScrollbarThumb", across, int(track_ * height_ / whole_));
    thumb_->setPicture(thumb);
    // At least 1, because drag() divides by it.
    way_ = std::max(1.f, track_ - float(thumb->height()));
    // Clamps the old offset to the new range and moves the thumb to match.
    scrollTo(content_->scroll.y);
}
void UIScrollbar::paint(Recorder& recorder) {
    if (content_ && content_->localBounds().bottom() != whole_) measure();
    Panel::paint(recorder);
}

}  // namespace tamlings
