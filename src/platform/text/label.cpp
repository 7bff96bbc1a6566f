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
        drawn_ = {};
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
    if (!drawn_.picture) drawn_ = l.render();
    r.picture(*drawn_.picture, Matrix::shift(float(drawn_.x), float(drawn_.y)));
}

}  // namespace platform
