/*
 * Builds a sign from a text and places it beside the pointer. The body is made anew only when
 * message differs from what was built last, while visibility and position are set at each
 * update().
 */
#include "core/engine/ViewportTooltip.h"
#include <cmath>

namespace core::engine {

void ViewportTooltip::update(Point mouse, float width, float height) {
    if (shown_ != message) {
        shown_ = message;
        removeAll();
        const auto text = make<Label>(message, TextStyle{.size = 12, .color = 0xff313c4d});
        size_ = {std::floor(text->width() + 12), std::floor(text->height() + 5)};
        const auto body = make<Shape>();
        body->fill(0x80000000).roundRect(2, 2, size_.x, size_.y, 3);
        // It darkens from the upper right to the lower left: across by half as much as down.
        const Point middle{size_.x / 2, size_.y / 2}, fall{-0.448f / size_.x, 0.894f / size_.y};
        // Scales the direction so that the gradient runs its full length between middle - way and
        // middle + way, half of it on either side of the middle.
        const float twice = 2 * (fall.x * fall.x + fall.y * fall.y);
        const Point way{fall.x / twice, fall.y / twice};
        body->fill(Gradient::linear(middle - way, middle + way, {{0, 0xffffffff}, {1, 0xffd7d7d7}}))
            .roundRect(0, 0, size_.x, size_.y, 3);
        add(body);
        add(text)->centerOn(size_.x / 2, size_.y / 2);
        filters = {Filter::innerGlow(0x4c000000, 5, 2)};
        pointer = pointerChildren = false;
    }
    visible = !message.empty();
    constexpr float beside = 20, shadow = 2;
    x = mouse.x + beside;
    y = mouse.y;
    // At the right edge it changes sides, with the same gap of 20. In a width of 800, with the
    // pointer at 700 and a sign 100 wide, 720 + 102 is too far, so x becomes 578 and the shadow
    // ends at 680. At the lower edge it moves up until its shadow ends level with the pointer.
    if (x + size_.x + shadow > width) x -= size_.x + shadow + 2 * beside;
    if (y + size_.y + shadow > height) y -= size_.y + shadow;
}

}  // namespace core::engine
