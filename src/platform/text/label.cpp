#include <algorithm>
#include <cmath>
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
    // On a large display letters are drawn large. While their size is changing they are only stretched.
    const Matrix& m = r.matrix();
    const float most = 400 / std::max(style.size, 1.f);
    const float at = std::max(1.f, std::min({std::hypot(m.a, m.b), std::hypot(m.c, m.d), 4.f, most}));
    if (!drawn_.picture || (at == seenAt_ && std::abs(at - drawnAt_) > 0.01f)) {
        if (drawn_.picture) r.keep(drawn_.picture);
        drawn_ = at == 1 ? l.render() : l.enlarged(at).render();
        drawnAt_ = at;
    }
    seenAt_ = at;
    r.picture(*drawn_.picture,
              {1 / drawnAt_, 0, 0, 1 / drawnAt_, float(drawn_.x) / drawnAt_, float(drawn_.y) / drawnAt_});
}

}  // namespace platform
