#include "platform/draw/render.h"
#include "platform/text/text.h"

namespace platform {

void Label::set(Markup m) {
    text = std::move(m.text);
    spans = std::move(m.spans);
}
void Label::centerOn(float cx, float cy) {
    const Point m = layout().middle();
    x = cx - m.x * scaleX;
    y = cy - m.y * scaleY;
}
const TextLayout& Label::layout() const {
    if (!layout_.lineCount() || layout_.text() != text || !(layout_.style() == style) ||
        layout_.spans() != spans) {
        layout_ = TextLayout(text, style, spans);
        changed_ = true;
    }
    return layout_;
}
Rect Label::localBounds() const {
    const TextLayout& l = layout();
    return {0, 0, style.wrap > 0 ? style.wrap : l.width(), l.height()};
}
void Label::paint(Recorder& r) {
    const TextLayout& l = layout();
    if (text.empty()) return;
    const float at = l.enlargement(r.matrix());
    if (changed_ || drawnAt_ != at) {
        if (drawn_.picture) r.keep(drawn_.picture);
        TextLayout next = l.enlarged(at);
        drawn_ = next.render(shown_, drawn_);
        shown_ = std::move(next);
        drawnAt_ = at;
        changed_ = false;
    }
    r.picture(*drawn_.picture, {1 / at, 0, 0, 1 / at, float(drawn_.x) / at, float(drawn_.y) / at});
}

}  // namespace platform
