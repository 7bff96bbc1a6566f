#include "platform/text/html.h"
#include <algorithm>
#include <cmath>
#include "platform/draw/keys.h"
#include "platform/draw/render.h"
#include "platform/text/selecting.h"

namespace platform {

static constexpr int pageLines = 32;  // a long text becomes several pictures

HtmlView::HtmlView(float w, float h, const TextStyle& base) : base_(base) {
    clipped = true;
    resize(w, h);
    on(Wheel, this, [this](PointerEvent& e) { scrollLines(-3 * e.wheel); });
    on(Press, this, [this](PointerEvent& e) {
        if (!selectable) return;
        stage()->focus(this);
        anchor_ = caret_ = placeAt(e.local());
        followDrag(this, [this](PointerEvent& e) {
            const Point p = toLocal(e.stage);
            caret_ = placeAt(p);
            if (p.y < scroll.y) scrollLines(-1);
            if (p.y > scroll.y + scroll.h) scrollLines(1);
        });
    });
    on(KeyDown, this, [this](KeyEvent& e) {
        if (e.ctrl && e.key == 'c') stage()->writeClipboard(selectedText());
        if (e.ctrl && e.key == 'a' && selectable) selectAll();
        if (e.key == Key::PageUp) scrollTo(scroll.y - scroll.h);
        if (e.key == Key::PageDown) scrollTo(scroll.y + scroll.h);
    });
}

// ---- content -----------------------------------------------------------------------------------

void HtmlView::arrange(Block& b, const std::string& text, TextStyle style, std::vector<TextSpan> spans) {
    style.wrap = std::max(1.f, scroll.w - b.margin);
    b.layout = TextLayout(text, style, std::move(spans));
    b.pages.assign(size_t((b.layout.lineCount() + pageLines - 1) / pageLines), {});
}
void HtmlView::place() {
    bottom_ = 0;
    for (Block& b : blocks_) {
        b.y = bottom_;
        bottom_ += b.layout.lineTop(b.layout.lineCount());
    }
}
void HtmlView::append(std::string_view html) {
    const bool follow = atEnd();
    for (TextBlock& t : textBlocks(html, styles, base_)) {
        Block& b = blocks_.emplace_back();
        b.margin = std::max(t.margin, 0.f);
        b.y = bottom_;
        arrange(b, t.text, t.style, std::move(t.spans));
        bottom_ += b.layout.lineTop(b.layout.lineCount());
    }
    if (blockLimit > 0 && blocks_.size() > size_t(blockLimit)) {
        const size_t old = blocks_.size() - size_t(blockLimit);
        blocks_.erase(blocks_.begin(), blocks_.begin() + ptrdiff_t(old));
        dropped_ += old;
        place();
    }
    if (follow) scrollToEnd();
}
void HtmlView::setHtml(std::string_view html) {
    blocks_.clear();
    dropped_ = 0;
    bottom_ = 0;
    anchor_ = caret_ = {};
    append(html);
    scrollTo(scroll.y);
}
void HtmlView::resize(float w, float h) {
    const bool follow = atEnd();
    const bool wider = w != scroll.w;
    scroll.w = w;
    scroll.h = h;
    if (wider) {
        for (Block& b : blocks_) {
            const TextLayout old = std::move(b.layout);
            arrange(b, old.text(), old.style(), old.spans());
        }
        place();
    }
    scrollTo(follow ? bottom_ : scroll.y);
}
void HtmlView::scrollTo(float y) { scroll.y = std::round(std::max(0.f, std::min(y, bottom_ - scroll.h))); }
float HtmlView::lineHeight() const { return TextLayout("", base_).lineHeight() + base_.leading; }
std::string HtmlView::text() const { return textBetween({}, {dropped_ + blocks_.size(), 0}); }

// ---- selection ---------------------------------------------------------------------------------

HtmlView::Place HtmlView::placeAt(Point p) const {
    if (blocks_.empty()) return {};
    auto b = std::upper_bound(blocks_.begin(), blocks_.end(), p.y,
                              [](float y, const Block& b) { return y < b.y; });
    if (b != blocks_.begin()) --b;
    return {dropped_ + size_t(b - blocks_.begin()), b->layout.byteAt({p.x - b->margin, p.y - b->y})};
}
void HtmlView::select(Point from, Point to) {
    anchor_ = placeAt(from);
    caret_ = placeAt(to);
}
void HtmlView::selectAll() {
    anchor_ = {};
    caret_ = {dropped_ + blocks_.size(), 0};
}
std::string HtmlView::textBetween(Place from, Place to) const {
    std::string out;
    for (size_t i = std::max(from.block, dropped_); i <= to.block && i - dropped_ < blocks_.size(); ++i) {
        const std::string& t = blocks_[i - dropped_].layout.text();
        const size_t a = i == from.block ? std::min(from.byte, t.size()) : 0,
                     b = i == to.block ? std::min(to.byte, t.size()) : t.size();
        if (i > std::max(from.block, dropped_)) out += '\n';
        out += t.substr(a, b - a);
    }
    return out;
}

// ---- showing -----------------------------------------------------------------------------------

Rect HtmlView::localBounds() const { return {0, 0, scroll.w, std::max(scroll.y + scroll.h, bottom_)}; }

void HtmlView::paint(Recorder& r) {
    const Place from = std::min(anchor_, caret_), to = std::max(anchor_, caret_);
    const float top = scroll.y, end = scroll.y + scroll.h;
    for (size_t i = 0; i < blocks_.size(); ++i) {
        Block& b = blocks_[i];
        const size_t number = dropped_ + i;
        if (b.y < end && b.y + b.layout.height() > top && number >= from.block && number <= to.block)
            for (const Rect& a : b.layout.areas(number == from.block ? from.byte : 0,
                                                number == to.block ? to.byte : b.layout.text().size()))
                r.box({b.margin + a.x, b.y + a.y, a.w, a.h}, markedColor);
        for (size_t p = 0; p < b.pages.size(); ++p) {
            const float y = b.y + b.layout.lineTop(int(p) * pageLines);
            if (y > end + 8 || y + b.layout.lineTop(pageLines) < top - 8) {
                b.pages[p] = {};
                continue;
            }
            TextLayout::Drawn& d = b.pages[p];
            if (!d.picture) d = b.layout.render(int(p) * pageLines, pageLines);
            r.picture(*d.picture, Matrix::shift(b.margin + float(d.x), b.y + float(d.y)));
        }
    }
}

}  // namespace platform
