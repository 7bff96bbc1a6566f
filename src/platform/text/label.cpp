/*
 * Keeps a text's layout and picture in step with its fields and draws it. layout() compares the
 * stored layout with text, style and spans at every call and builds a new one where they differ.
 * paint() renders again after such a change or at another enlargement.
 */
#include "platform/draw/render.h"
#include "platform/text/text.h"

namespace platform {

void Label::set(Markup markup) {
    text = std::move(markup.text);
    spans = std::move(markup.spans);
}
void Label::centerOn(float cx, float cy) {
    const Point middle = layout().middle();
    x = cx - middle.x * scaleX;
    y = cy - middle.y * scaleY;
}
const TextLayout& Label::layout() const {
    if (!layout_.lineCount() || layout_.text() != text || layout_.style() != style ||
        layout_.spans() != spans) {
        layout_ = TextLayout(text, style, spans);
        changed_ = true;
    }
    return layout_;
}
Rect Label::localBounds() const {
    const TextLayout& layout = this->layout();
    return {0, 0, style.wrap > 0 ? style.wrap : layout.width(), layout.height()};
}
void Label::paint(Recorder& recorder) {
    const TextLayout& layout = this->layout();
    if (text.empty()) return;
    const float at = layout.enlargement(recorder.matrix());
    if (changed_ || drawnAt_ != at) {
        if (drawn_.picture) recorder.keep(drawn_.picture);
        TextLayout next = layout.enlarged(at);
        // shown_ is the layout that drawn_ was rendered from, so the two change together: the next
        // rendering compares letters with it.
        drawn_ = next.render(shown_, drawn_);
        shown_ = std::move(next);
        drawnAt_ = at;
        changed_ = false;
    }
    recorder.picture(*drawn_.picture, {1 / at, 0, 0, 1 / at, float(drawn_.x) / at, float(drawn_.y) / at});
}

}  // namespace platform
