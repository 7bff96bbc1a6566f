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
        body->fill(Gradient::linear({size_.x / 2, 0}, {size_.x / 2, size_.y},
                                    {{0, 0xffffffff}, {1, 0xffd7d7d7}}))
            .roundRect(0, 0, size_.x, size_.y, 3);
        add(body);
        add(text)->centerOn(size_.x / 2, size_.y / 2);
        pointer = pointerChildren = false;
    }
    visible = !message.empty();
    constexpr float beside = 20;
    x = mouse.x + beside;
    y = mouse.y;
    if (x + size_.x > width) x -= size_.x + 2 * beside;
    if (y + size_.y > height) y -= size_.y;
}

}  // namespace core::engine
