#include <algorithm>
#include <cmath>
#include "platform/draw/render.h"
#include "platform/text/font.h"
#include "platform/text/letters.h"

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

static float sane(float size) { return size >= 1 ? std::min(size, 400.f) : 1; }

// ---- arranging ---------------------------------------------------------------------------------

// May a line end before the letter at byte i? Blanks are seen to elsewhere.
static bool breaksBefore(std::string_view text, size_t i) {
    if (text[i - 1] == '-') return i > 1 && text[i - 2] != ' ';
    if (uint8_t(text[i]) < 0xe3) return false;
    size_t next;
    const uint32_t u = readLetter(text, i, next);  // scripts without blanks
    return (u >= 0x3041 && u < 0xa000) || (u >= 0xac00 && u < 0xd7a4) || (u >= 0x20000 && u < 0x30000);
}

TextLayout::TextLayout(std::string_view text, const TextStyle& style, std::vector<TextSpan> spans)
    : text_(text), style_(style), spans_(std::move(spans)) {
    const float size = sane(style.size);
    const Metrics m = metrics(style.font, size);
    ascent_ = m.ascent;
    lineHeight_ = m.height;
    std::vector<Shaped> shaped;
    std::vector<Glyph> all;
    size_t span = 0;
    for (size_t at = 0; at <= text_.size();) {  // one paragraph after the other
        const size_t end = std::min(text_.find('\n', at), text_.size());
        shaped.clear();
        shape(text_, at, end, style.font, size, shaped);
        all.clear();
        size_t from = at, start = 0;  // the open line's first byte and glyph
        size_t breakTo = 0, breakFrom = 0;
        float x = 0;
        for (const Shaped& s : shaped) {
            const bool blank = text_[s.byte] == ' ';
            const bool letter = all.empty() || all.back().byte != s.byte;
            float advance = s.advance > 0 ? s.advance + style.letterSpacing : s.advance;
            if (blank) advance += 1.2f * style.outline;  // or the outlines on both sides fill the gap
            if (!blank && letter && all.size() > std::max(start, breakFrom) && breaksBefore(text_, s.byte))
                breakTo = breakFrom = all.size();
            while (style.wrap > 0 && !blank && letter && x + advance > style.wrap && all.size() > start) {
                if (breakFrom <= start) breakTo = breakFrom = all.size();  // inside a word, if it must be
                const size_t next = breakFrom < all.size() ? all[breakFrom].byte : s.byte;
                addLine(from, breakTo < all.size() ? all[breakTo].byte : s.byte, &all[start],
                        all.data() + breakTo);
                start = breakFrom;
                from = next;
                x = 0;
                for (size_t k = start; k < all.size(); ++k) x += all[k].advance;
            }
            while (span < spans_.size() && spans_[span].to <= s.byte) ++span;
            const bool in = span < spans_.size() && spans_[span].from <= s.byte;
            all.push_back(
                {s.byte, in ? uint32_t(span + 1) : 0, s.glyph, s.face, s.level, 0, s.dx, s.dy, advance});
            x += advance;
            if (blank) {
                if (breakFrom != all.size() - 1) breakTo = all.size() - 1;  // several count as one
                breakFrom = all.size();
            }
        }
        addLine(from, end, all.data() + start, all.data() + all.size());
        at = end + 1;
    }
    const float room = style.wrap > 0 ? style.wrap : width_;
    for (Line& l : lines_)
        l.x = style.align == Align::Left    ? 0
              : style.align == Align::Right ? room - l.width
                                            : (room - l.width) / 2;
    height_ = float(lines_.size()) * step() - style.leading;
}

void TextLayout::addLine(size_t from, size_t to, const Glyph* first, const Glyph* last) {
    const int begin = int(glyphs_.size());
    glyphs_.insert(glyphs_.end(), first, last);
    const auto a = glyphs_.begin() + begin, b = glyphs_.end();
    int top = 0;
    for (auto g = a; g < b; ++g) top = std::max<int>(top, g->level);
    for (int level = top; level > 0; --level)  // from reading order to places from left to right
        for (auto g = a; g < b;) {
            g = std::find_if(g, b, [=](const Glyph& g) { return g.level >= level; });
            const auto end = std::find_if(g, b, [=](const Glyph& g) { return g.level < level; });
            std::reverse(g, end);
            g = end;
        }
    float x = 0;
    for (auto g = a; g < b; ++g) {
        g->x = x;
        x += g->advance;
    }
    lines_.push_back({from, to, begin, int(glyphs_.size()), 0, x});
    width_ = std::max(width_, x);
}

// ---- asking ------------------------------------------------------------------------------------

Point TextLayout::middle() const {
    const float w = style_.wrap > 0 ? style_.wrap : width_;
    return {w / 2, ascent_ - sane(style_.size) * 0.355f + float(lineCount() - 1) * step() / 2};
}
std::string_view TextLayout::line(int i) const {
    const Line& l = lines_[size_t(i)];
    return std::string_view(text_).substr(l.from, l.to - l.from);
}
int TextLayout::lineOf(size_t byte) const {
    const auto after = std::upper_bound(lines_.begin(), lines_.end(), byte,
                                        [](size_t b, const Line& l) { return b < l.from; });
    return std::max(0, int(after - lines_.begin()) - 1);
}
size_t TextLayout::byteAt(Point p) const {
    if (lines_.empty()) return 0;
    const Line& l = lines_[size_t(std::clamp(p.y / step(), 0.f, float(lines_.size() - 1)))];
    const Glyph* at = nullptr;  // the letter there, or the one at that end of the line
    for (int i = l.first; i < l.last; ++i) {
        const Glyph& g = glyphs_[size_t(i)];
        if (g.advance <= 0) continue;
        if (at && p.x < l.x + g.x) break;
        at = &g;
    }
    if (!at) return l.from;
    const bool rightHalf = p.x >= l.x + at->x + at->advance / 2;
    return rightHalf != bool(at->level & 1) ? std::min(nextLetter(text_, at->byte), l.to) : at->byte;
}
Point TextLayout::caret(size_t byte) const {
    if (lines_.empty()) return {};
    const int i = lineOf(byte);
    const Line& l = lines_[size_t(i)];
    const float y = float(i) * step();
    const Glyph* at = nullptr;  // the letter that begins there, or else the last before
    for (int k = l.first; k < l.last; ++k) {
        const Glyph& g = glyphs_[size_t(k)];
        if (g.advance > 0 && g.byte <= byte && (!at || g.byte > at->byte)) at = &g;
    }
    if (!at) return {l.x, y};
    const bool rightSide = (at->byte < byte) != bool(at->level & 1);
    return {l.x + at->x + (rightSide ? at->advance : 0), y};
}
std::vector<Rect> TextLayout::areas(size_t from, size_t to) const {
    std::vector<Rect> all;
    if (from >= to) return all;
    for (int i = lineOf(from), end = lineOf(to - 1); i <= end; ++i) {
        const Line& l = lines_[size_t(i)];
        bool open = false;
        for (int k = l.first; k < l.last; ++k) {
            const Glyph& g = glyphs_[size_t(k)];
            const bool in = g.byte >= from && g.byte < to;
            if (in && !open) all.push_back({l.x + g.x, float(i) * step(), 0, lineHeight_});
            if (in) all.back().w = l.x + g.x + g.advance - all.back().x;
            open = in;
        }
    }
    return all;
}

// ---- drawing -----------------------------------------------------------------------------------

// Calls draw(mask, x, y, glyph) for each letter of the lines, x and y being the mask's corner.
template <class F>
void TextLayout::eachMask(float ox, float oy, bool outline, int from, int to, F draw) const {
    GlyphLook look{sane(style_.size)};
    if (outline) look.outline = std::min(style_.outline, 40.f);
    for (int i = from; i < to; ++i) {
        const Line& l = lines_[size_t(i)];
        const float base = oy + float(i) * step() + ascent_;
        for (int k = l.first; k < l.last; ++k) {
            const Glyph& g = glyphs_[size_t(k)];
            const int q = down((ox + l.x + g.x + g.dx) * 4 + 0.5f);
            look.quarter = q & 3;
            look.bold = g.span && spans_[g.span - 1].bold;
            look.italic = g.span && spans_[g.span - 1].italic;
            const GlyphMask& m = glyphMask(g.face, g.id, look);
            draw(m, (q >> 2) + m.left, int(std::lround(base - g.dy)) - m.top, g);
        }
    }
}

// The bars below underlined letters, in one piece where their colour allows.
std::vector<TextLayout::Bar> TextLayout::underlines(float ox, float oy, int from, int to) const {
    std::vector<Bar> all;
    const float size = sane(style_.size);
    for (int i = from; i < to; ++i) {
        const Line& l = lines_[size_t(i)];
        const int y = int(std::lround(oy + float(i) * step() + ascent_ + size / 10));
        for (int k = l.first; k < l.last; ++k) {
            const Glyph& g = glyphs_[size_t(k)];
            if (!style_.underline && !(g.span && spans_[g.span - 1].underline)) continue;
            const float x = ox + l.x + g.x;
            const IRect r{int(std::lround(x)), y, int(std::lround(x + g.advance)),
                          y + std::max(1, int(size / 14 + 0.5f))};
            if (!all.empty() && all.back().color == colorOf(g) && all.back().area.x1 == r.x0 &&
                all.back().area.y0 == y)
                all.back().area.x1 = r.x1;
            else
                all.push_back({r, colorOf(g)});
        }
    }
    return all;
}

// Outline and foot are one form in one colour. They are put together first, so that neither soft edges nor a
// half transparent ink count twice.
void TextLayout::drawOutline(Bitmap& to, IRect clip, float ox, float oy, int first, int last,
                             const std::vector<Bar>& bars) const {
    IRect box;
    eachMask(ox, oy, true, first, last, [&](const GlyphMask& m, int x, int y, const Glyph&) {
        box = box | IRect{x, y, x + m.w, y + m.h};
    });
    const int grow = int(std::lround(style_.outline));
    auto around = [grow](const IRect& r) {
        return IRect{r.x0 - grow, r.y0 - grow, r.x1 + grow, r.y1 + grow};
    };
    for (const Bar& b : bars) box = box | around(b.area);
    const int down = int(style_.foot), part = int((style_.foot - float(down)) * 256);
    box = IRect{box.x0, box.y0 - 1, box.x1, box.y1 + down + 1} & clip;
    if (box.empty()) return;

    const int w = box.w();
    std::vector<uint8_t> form(size_t(w) * size_t(box.h()));
    auto at = [&](int x, int y) { return &form[size_t((y - box.y0) * w + x - box.x0)]; };
    eachMask(ox, oy, true, first, last, [&](const GlyphMask& m, int x, int y, const Glyph&) {
        const IRect r = box & IRect{x, y, x + m.w, y + m.h};
        for (int yy = r.y0; yy < r.y1 && r.x0 < r.x1; ++yy)
            px->join(at(r.x0, yy), &m.px[size_t((yy - y) * m.w + r.x0 - x)], r.w());
    });
    for (const Bar& b : bars) {
        const IRect r = box & around(b.area);
        for (int y = r.y0; y < r.y1 && r.x0 < r.x1; ++y) std::fill_n(at(r.x0, y), r.w(), uint8_t(255));
    }
    if (style_.foot > 0)
        for (int y = box.h() - 1; y > down; --y) {  // each row takes from those above it
            uint8_t* row = &form[size_t(y * w)];
            const uint8_t *a = row - down * w, *b = a - w;
            px->foot(row, a, b, w, part);
        }
    const uint32_t ink = premul(style_.outlineColor);
    uint32_t* pixels = to.edit();
    for (int y = box.y0; y < box.y1; ++y) px->stamp(pixels + y * to.stride() + box.x0, at(box.x0, y), w, ink);
}

void TextLayout::draw(Bitmap& to, IRect clip, float ox, float oy, int first, int last) const {
    const std::vector<Bar> bars = underlines(ox, oy, first, last);
    if (style_.outline > 0) drawOutline(to, clip, ox, oy, first, last, bars);
    uint32_t* pixels = to.edit();
    eachMask(ox, oy, false, first, last, [&](const GlyphMask& m, int x, int y, const Glyph& g) {
        const uint32_t c = premul(colorOf(g));
        const IRect r = clip & IRect{x, y, x + m.w, y + m.h};
        for (int yy = r.y0; yy < r.y1 && r.x0 < r.x1; ++yy)
            px->stamp(pixels + yy * to.stride() + r.x0, &m.px[size_t((yy - y) * m.w + r.x0 - x)], r.w(), c);
    });
    for (const Bar& b : bars) {
        const IRect r = clip & b.area;
        for (int y = r.y0; y < r.y1 && r.x0 < r.x1; ++y)
            px->overFill(pixels + y * to.stride() + r.x0, premul(b.color), r.w());
    }
}
void TextLayout::drawTo(Bitmap& to, float x, float y) const {
    draw(to, {0, 0, to.width(), to.height()}, x, y, 0, lineCount());
}

static constexpr int largest = 8192;  // picture, whatever somebody sends

// Where the lines surely have room. Accents and letters of other scripts may reach further.
IRect TextLayout::room(int first, int last) const {
    const float top = float(first) * step(), width = style_.wrap > 0 ? style_.wrap : width_;
    const int g = int(std::ceil(style_.outline + style_.foot)) + 2;
    return {-g, int(top) - g, int(std::ceil(width)) + g,
            int(std::ceil(top + float(last - first - 1) * step() + lineHeight_)) + g};
}
TextLayout::Drawn TextLayout::render(int firstLine, int lines) const {
    const int last = std::min(lineCount(), firstLine + std::min(lines, lineCount()));
    IRect box = room(firstLine, last);
    eachMask(0, 0, style_.outline > 0, firstLine, last, [&](const GlyphMask& m, int x, int y, const Glyph&) {
        if (m.w) box = box | IRect{x, y, x + m.w, y + m.h};
    });
    Drawn d{make<Bitmap>(std::min(box.w(), largest), std::min(box.h(), largest)), box.x0, box.y0};
    draw(*d.picture, {0, 0, d.picture->width(), d.picture->height()}, float(-box.x0), float(-box.y0),
         firstLine, last);
    return d;
}

// A countdown changes by a letter or two: the others are taken over as they were drawn.
TextLayout::Drawn TextLayout::render(const TextLayout& before, const Drawn& shown) const {
    const auto simple = [](const TextLayout& l) {
        return l.lineCount() == 1 && l.spans_.empty() && !l.style_.underline;
    };
    if (!shown.picture || !simple(*this) || !simple(before) || !(style_ == before.style_)) return render();
    const float left = lines_[0].x;
    const size_t count = glyphs_.size(), countBefore = before.glyphs_.size();
    const auto alike = [&](const Glyph& a, const Glyph& b) {
        return a.id == b.id && a.face == b.face && a.x == b.x && a.dx == b.dx && a.dy == b.dy;
    };
    size_t same = 0;
    while (same < std::min(count, countBefore) && alike(glyphs_[same], before.glyphs_[same])) ++same;
    size_t sameEnd = 0;
    while (sameEnd < std::min(count, countBefore) - same &&
           alike(glyphs_[count - 1 - sameEnd], before.glyphs_[countBefore - 1 - sameEnd]))
        ++sameEnd;
    if (same + sameEnd == 0 || left != before.lines_[0].x) return render();

    IRect now = room(0, 1), old = before.room(0, 1), changed;
    const auto span = [&](const TextLayout& l, IRect& box) {
        const size_t end = l.glyphs_.size() - sameEnd;
        size_t i = 0;
        l.eachMask(0, 0, style_.outline > 0, 0, 1, [&](const GlyphMask& m, int x, int y, const Glyph&) {
            const IRect r = m.w ? IRect{x, y, x + m.w, y + m.h} : IRect{};
            box = box | r;
            if (i >= same && i < end) changed = changed | r;
            ++i;
        });
    };
    span(*this, now);
    span(before, old);
    const Bitmap& from = *shown.picture;
    const bool fits = now.w() <= largest && from.width() == old.w() && from.height() == now.h();
    if (!fits || now.x0 != old.x0 || now.y0 != old.y0) return render();
    Drawn d{make<Bitmap>(now.w(), now.h()), now.x0, now.y0};
    Bitmap& to = *d.picture;
    const int x0 = changed.x0 - now.x0, x1 = changed.x1 - now.x0;
    to.set(from, {0, 0, x0, now.h()}, 0, 0);
    to.set(from, {x1, 0, now.w() - x1, now.h()}, x1, 0);
    draw(to, {x0, 0, x1, now.h()}, float(-now.x0), float(-now.y0), 0, 1);
    return d;
}
TextLayout TextLayout::enlarged(float times) const {
    TextLayout l = *this;
    const auto grow = [times](auto&... values) { ((values *= times), ...); };
    TextStyle& s = l.style_;
    s.size = sane(s.size);
    grow(s.size, s.outline, s.foot, s.wrap, s.letterSpacing, s.leading);
    grow(l.width_, l.height_, l.lineHeight_, l.ascent_);
    for (Glyph& g : l.glyphs_) grow(g.x, g.dx, g.dy, g.advance);
    for (Line& line : l.lines_) grow(line.x, line.width);
    return l;
}
float TextLayout::enlargement(const Matrix& at) const {
    // In steps, so that letters that grow and shrink are not drawn anew in every frame.
    const bool upright = at.b == 0 && at.c == 0;
    const float seen = upright ? std::max(std::abs(at.a), std::abs(at.d))
                               : std::max(std::hypot(at.a, at.b), std::hypot(at.c, at.d));
    return std::max(1.f, std::min({std::round(seen * 2) / 2, 4.f, 400 / sane(style_.size)}));
}
Ref<Bitmap> textBitmap(std::string_view text, const TextStyle& style) {
    return TextLayout(text, style).render().picture;
}

}  // namespace platform
