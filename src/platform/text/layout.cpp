#include "platform/text/text.h"
#include <algorithm>
#include <cmath>
#include "platform/draw/render.h"
#include "platform/text/font.h"

namespace platform {

TextStyle lettering(float size, Color color, Align align) {
    TextStyle s;
    s.size = size;
    s.color = color;
    s.outline = size / 11 + 0.6f;
    s.foot = size >= 18 ? size / 14 : 0;
    s.align = align;
    return s;
}

TextLayout::TextLayout(std::string_view text, const TextStyle& style, std::vector<TextSpan> spans)
    : text_(text), style_(style), spans_(std::move(spans)) {
    const Metrics m = metrics(style.font, style.size);
    ascent_ = m.ascent;
    lineHeight_ = m.height;
    std::vector<Shaped> shaped;
    for (size_t at = 0; at <= text_.size();) {  // one paragraph after the other
        const size_t end = std::min(text_.find('\n', at), text_.size());
        shaped.clear();
        shape(text_, at, end, style.font, style.size, shaped);
        int first = int(glyphs_.size()), space = -1;
        float x = 0, spaceX = 0;
        size_t from = at;
        auto close = [&](int last, size_t to, float w) {
            lines_.push_back({from, to, first, last, 0, w});
            width_ = std::max(width_, w);
        };
        for (const Shaped& g : shaped) {
            const float advance = g.advance + style.letterSpacing;
            if (text_[g.byte] == ' ') {
                space = int(glyphs_.size());
                spaceX = x;
            } else if (style.wrap > 0 && x + advance > style.wrap && int(glyphs_.size()) > first) {
                if (space >= 0) {  // break at the last space
                    close(space, glyphs_[size_t(space)].byte, spaceX);
                    first = space + 1;
                    from = glyphs_[size_t(space)].byte + 1;
                } else {
                    close(int(glyphs_.size()), g.byte, x);
                    first = int(glyphs_.size());
                    from = g.byte;
                }
                const float back = first < int(glyphs_.size()) ? glyphs_[size_t(first)].x : x;
                for (size_t k = size_t(first); k < glyphs_.size(); ++k) glyphs_[k].x -= back;
                x -= back;
                space = -1;
            }
            uint8_t slot = 0;
            for (size_t k = 0; k < std::min<size_t>(spans_.size(), 255); ++k)
                if (g.byte >= spans_[k].from && g.byte < spans_[k].to) slot = uint8_t(k + 1);
            glyphs_.push_back({g.glyph, g.byte, x + g.x, advance, g.face, slot});
            x += advance;
        }
        close(int(glyphs_.size()), end, x);
        at = end + 1;
    }
    float room = style.wrap > 0 ? style.wrap : width_;
    for (Line& l : lines_)
        l.x = style.align == Align::Left    ? 0
              : style.align == Align::Right ? room - l.width
                                            : (room - l.width) / 2;
    height_ = float(lines_.size()) * step() - style.leading;
}

std::string_view TextLayout::line(int i) const {
    const Line& l = lines_[size_t(i)];
    return std::string_view(text_).substr(l.from, l.to - l.from);
}
int TextLayout::lineOf(size_t byte) const {
    int i = 0;
    while (i + 1 < lineCount() && byte >= lines_[size_t(i) + 1].from) ++i;
    return i;
}
size_t TextLayout::byteAt(Point p) const {
    if (lines_.empty()) return 0;
    int i = std::clamp(int(p.y / step()), 0, int(lines_.size()) - 1);
    const Line& l = lines_[size_t(i)];
    for (int g = l.first; g < l.last; ++g)
        if (p.x - l.x < glyphs_[size_t(g)].x + glyphs_[size_t(g)].advance / 2) return glyphs_[size_t(g)].byte;
    return l.to;
}
Point TextLayout::caret(size_t byte) const {
    for (size_t i = 0; i < lines_.size(); ++i) {
        const Line& l = lines_[i];
        if (byte > l.to && i + 1 < lines_.size()) continue;
        for (int g = l.first; g < l.last; ++g)
            if (glyphs_[size_t(g)].byte >= byte) return {l.x + glyphs_[size_t(g)].x, float(i) * step()};
        return {l.x + l.width, float(i) * step()};
    }
    return {};
}

static void stamp(uint32_t* row, const uint8_t* m, int n, uint32_t c) {  // c through a coverage mask
    for (int i = 0; i < n; ++i) {
        uint32_t a = m[i] + (m[i] >> 7u), d = row[i];
        uint32_t rb = ((c & 0xff00ff) * a >> 8) & 0xff00ff, ag = ((c >> 8 & 0xff00ff) * a) & 0xff00ff00;
        uint32_t s = rb | ag, ia = 255 - (s >> 24);
        ia += ia >> 7;
        row[i] = s + (((d & 0xff00ff) * ia >> 8 & 0xff00ff) | ((d >> 8 & 0xff00ff) * ia & 0xff00ff00));
    }
}

void TextLayout::drawGlyphs(Bitmap& to, float ox, float oy, bool outline) const {
    uint32_t* px = to.edit();
    uint32_t base = premul(outline ? style_.outlineColor : style_.color);
    for (size_t i = 0; i < lines_.size(); ++i) {
        const Line& l = lines_[i];
        int by = int(std::lround(oy + float(i) * step() + ascent_));
        for (int g = l.first; g < l.last; ++g) {
            const Glyph& gl = glyphs_[size_t(g)];
            float gx = ox + l.x + gl.x;
            int q = int(std::floor(gx * 4 + 0.5f)), ix = q >> 2;
            const GlyphMask& m = glyphMask(gl.face, gl.id, style_.size, q & 3, outline ? style_.outline : 0);
            uint32_t c = base;
            if (!outline && gl.slot) c = premul(spans_[gl.slot - 1u].color);
            int x0 = std::max(0, ix + m.left), x1 = std::min(to.width(), ix + m.left + m.w);
            for (int y = std::max(0, by - m.top), e = std::min(to.height(), by - m.top + m.h);
                 y < e && x0 < x1; ++y)
                stamp(px + y * to.stride() + x0, m.px.data() + (y - by + m.top) * m.w + (x0 - ix - m.left),
                      x1 - x0, c);
            if (!outline && (gl.slot ? spans_[gl.slot - 1u].underline : style_.underline)) {
                int t = std::max(1, int(style_.size / 14 + 0.5f));
                for (int y = by + 2; y < std::min(to.height(), by + 2 + t); ++y)
                    for (int x = std::max(0, int(gx)); x < std::min(to.width(), int(gx + gl.advance + 0.99f));
                         ++x)
                        px[y * to.stride() + x] = c;
            }
        }
    }
}
void TextLayout::drawTo(Bitmap& to, float x, float y) const {
    if (style_.outline > 0 && style_.foot > 0) drawGlyphs(to, x, y + style_.foot, true);
    if (style_.outline > 0) drawGlyphs(to, x, y, true);
    drawGlyphs(to, x, y, false);
}
Ref<Bitmap> TextLayout::render(int* left, int* top) const {
    const int g = int(std::ceil(style_.outline + style_.foot)) + 2;
    float room = style_.wrap > 0 && style_.align != Align::Left ? style_.wrap : width_;
    auto b = make<Bitmap>(int(std::ceil(room)) + 2 * g, int(std::ceil(height_)) + 2 * g);
    drawTo(*b, float(g), float(g));
    if (left) *left = -g;
    if (top) *top = -g;
    return b;
}
Ref<Bitmap> textBitmap(std::string_view text, const TextStyle& style) {
    return TextLayout(text, style).render();
}

// ---- label -------------------------------------------------------------------------------------

const TextLayout& Label::layout() const {
    Cache& c = cache_;
    if (!c.laid || c.text != text || !(c.style == style) || c.spans != spans) {
        c.text = text;
        c.style = style;
        c.spans = spans;
        c.layout = TextLayout(text, style, spans);
        c.picture = nullptr;
        c.laid = true;
    }
    return c.layout;
}
Rect Label::localBounds() const {
    auto& l = layout();
    return {0, 0, style.wrap > 0 ? style.wrap : l.width(), l.height()};
}
void Label::paint(Recorder& r) {
    auto& l = layout();
    if (text.empty()) return;
    if (!cache_.picture) cache_.picture = l.render(&cache_.x, &cache_.y);
    r.picture(*cache_.picture, Matrix::shift(float(cache_.x), float(cache_.y)), true, true);
}

}  // namespace platform
