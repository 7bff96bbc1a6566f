/*
 * Turns HTML into a column of laid-out text blocks and shows the part that the scroll rectangle
 * covers. New text runs from append through textBlocks and arrange into a block, which is put
 * below the last one; paint then draws its lines in pages as they come into view. Selection is a
 * pair of places, each a block number and a byte. Those numbers go on counting when old blocks are
 * dropped, so dropped_ must be taken off before one is used as an index into blocks_.
 */
#include "platform/text/html.h"
#include <algorithm>
#include <cmath>
#include "platform/draw/keys.h"
#include "platform/draw/render.h"
#include "platform/text/selecting.h"

namespace platform {

static constexpr int pageLines = 32;  // a picture shows so many lines, a long text has several

HtmlView::HtmlView(float width, float height, const TextStyle& base) : base_(base) {
    clipped = true;
    resize(width, height);
    on(Wheel, this, [this](PointerEvent& e) { scrollLines(-3 * e.wheel); });
    on(Press, this, [this](PointerEvent& e) {
        if (!selectable) return;
        stage()->focus(this);
        anchor_ = caret_ = placeAt(e.local());
        followDrag(this, [this](PointerEvent& e) {
            // In the content's coordinates, hence the comparison with scroll.y and not with 0.
            // Dragging beyond an edge scrolls one line for each movement reported.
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

void HtmlView::arrange(Block& block, const std::string& text, TextStyle style, std::vector<TextSpan> spans) {
    // At least 1, even where the margin takes the whole width.
    style.wrap = std::max(1.f, scroll.w - block.margin);
    block.layout = TextLayout(text, style, std::move(spans));
    // Rounded up: 70 lines make (70 + 31) / 32 = 3 pages. The assignment also discards pictures
    // drawn from the former layout.
    block.pages.assign(size_t((block.layout.lineCount() + pageLines - 1) / pageLines), {});
}
// Stacks the blocks anew from the top. Needed whenever heights change or blocks leave the front;
// append alone can do with adding at the bottom.
void HtmlView::place() {
    bottom_ = 0;
    for (Block& block : blocks_) {
        block.y = bottom_;
        bottom_ += block.layout.lineTop(block.layout.lineCount());
    }
}
void HtmlView::append(std::string_view html) {
    // Asked before the content grows, since atEnd compares with bottom_.
    const bool follow = atEnd();
    for (TextBlock& part : textBlocks(html, styles, base_)) {
        Block& block = blocks_.emplace_back();
        block.margin = std::max(part.margin, 0.f);
        block.y = bottom_;
        arrange(block, part.text, part.style, std::move(part.spans));
        bottom_ += block.layout.lineTop(block.layout.lineCount());
    }
    if (blockLimit > 0 && blocks_.size() > size_t(blockLimit)) {
        // With a limit of 100 and 103 blocks, the first 3 go and dropped_ rises by 3, so anchor_
        // and caret_ still mean the same blocks.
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
    // Block numbers start again from 0, so places from the former content would point to the wrong
    // text.
    anchor_ = caret_ = {};
    append(html);
    scrollTo(scroll.y);
}
void HtmlView::resize(float width, float height) {
    const bool follow = atEnd();
    // True for a narrower view as well. A new height alone breaks no line differently, so the
    // layouts can stay.
    const bool wider = width != scroll.w;
    scroll.w = width;
    scroll.h = height;
    if (wider) {
        for (Block& block : blocks_) {
            // Moved out first, because arrange overwrites block.layout while the old text, style
            // and spans are still its input.
            const TextLayout old = std::move(block.layout);
            arrange(block, old.text(), old.style(), old.spans());
        }
        place();
    }
    scrollTo(follow ? bottom_ : scroll.y);
}
// The outer max matters when the content is shorter than the view: the lower limit 0 then wins
// over a negative bottom_ - scroll.h. With 500 of content and a view of 200, 900 becomes 300.
void HtmlView::scrollTo(float y) { scroll.y = std::round(std::max(0.f, std::min(y, bottom_ - scroll.h))); }
float HtmlView::lineHeight() const { return TextLayout("", base_).lineHeight() + base_.leading; }
std::string HtmlView::text() const { return textBetween({}, {dropped_ + blocks_.size(), 0}); }

// ---- selection ---------------------------------------------------------------------------------

HtmlView::Place HtmlView::placeAt(Point point) const {
    if (blocks_.empty()) return {};
    // Finds the first block that begins below the point, then steps back one. With blocks at 0, 40
    // and 90, a y of 50 finds 90 and returns to 40; a point above the first block stays with the
    // first.
    auto block = std::upper_bound(blocks_.begin(), blocks_.end(), point.y,
                                  [](float y, const Block& b) { return y < b.y; });
    if (block != blocks_.begin()) --block;
    return {dropped_ + size_t(block - blocks_.begin()),
            block->layout.byteAt({point.x - block->margin, point.y - block->y})};
}
void HtmlView::select(Point from, Point to) {
    anchor_ = placeAt(from);
    caret_ = placeAt(to);
}
void HtmlView::selectAll() {
    anchor_ = {};
    // One past the last block; textBetween and paint stop at the blocks there are.
    caret_ = {dropped_ + blocks_.size(), 0};
}
std::string HtmlView::textBetween(Place from, Place to) const {
    std::string out;
    // If the selection began in a block since dropped, the text starts with the oldest one left,
    // from its first byte: i then differs from from.block, so from.byte is not applied.
    for (size_t i = std::max(from.block, dropped_); i <= to.block && i - dropped_ < blocks_.size(); ++i) {
        const std::string& text = blocks_[i - dropped_].layout.text();
        const size_t begin = i == from.block ? std::min(from.byte, text.size()) : 0;
        const size_t end = i == to.block ? std::min(to.byte, text.size()) : text.size();
        if (i > std::max(from.block, dropped_)) out += '\n';
        out += text.substr(begin, end - begin);
    }
    return out;
}

// ---- showing -----------------------------------------------------------------------------------

Rect HtmlView::localBounds() const { return {0, 0, scroll.w, std::max(scroll.y + scroll.h, bottom_)}; }

void HtmlView::paint(Recorder& recorder) {
    const Place from = std::min(anchor_, caret_), to = std::max(anchor_, caret_);
    const float top = scroll.y, end = scroll.y + scroll.h;
    for (size_t i = 0; i < blocks_.size(); ++i) {
        Block& block = blocks_[i];
        const size_t number = dropped_ + i;
        const bool onShow = block.y < end && block.y + block.layout.height() > top;
        // Marks are recorded before the block's pictures, so the letters lie on top.
        if (onShow && number >= from.block && number <= to.block) {
            const size_t first = number == from.block ? from.byte : 0;
            const size_t last = number == to.block ? to.byte : block.layout.text().size();
            for (const Rect& area : block.layout.areas(first, last))
                recorder.box({block.margin + area.x, block.y + area.y, area.w, area.h}, markedColor);
        }
        // Goes through blocks out of view too, for that is where pictures are let go. A page is
        // drawn when it comes within 8 units of the view and kept until it leaves or is laid out
        // anew.
        for (size_t page = 0; page < block.pages.size(); ++page) {
            const float y = block.y + block.layout.lineTop(int(page) * pageLines);
            if (y > end + 8 || y + block.layout.lineTop(pageLines) < top - 8) {
                block.pages[page] = {};
                continue;
            }
            TextLayout::Drawn& drawn = block.pages[page];
            if (!drawn.picture) drawn = block.layout.render(int(page) * pageLines, pageLines);
            recorder.picture(*drawn.picture,
                             Matrix::shift(block.margin + float(drawn.x), block.y + float(drawn.y)));
        }
    }
}

}  // namespace platform
