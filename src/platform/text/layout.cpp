/*
 * Turns a text into lines of placed letters, and those into pixels. The constructor shapes each
 * paragraph, cuts it at the wrap width and hands the lines to addLine, which orders their glyphs
 * from left to right. Questions about carets, points and selections read these lines and glyphs,
 * whose byte offsets lead back to the text. For a picture, render finds the box needed and draw
 * fills it with outline, letters and bars, the letters passing through eachMask. A scaled copy
 * keeps the line breaks of its source, since nothing is shaped again.
 */
#include <algorithm>
#include <cmath>
#include "platform/draw/render.h"
#include "platform/text/font.h"
#include "platform/text/letters.h"

namespace platform {

// The outline grows with the size on top of a fixed 0.6: size 22 gives 22 / 11 + 0.6 = 2.6.
TextStyle lettering(float size, Color color, Align align) {
    TextStyle style;
    style.size = size;
    style.color = color;
    style.outline = size / 11 + 0.6f;
    style.align = align;
    return style;
}

// Sizes are held between 1 and 400. NaN fails the comparison and becomes 1 as well.
static float sane(float size) { return size >= 1 ? std::min(size, 400.f) : 1; }

// ---- arranging ---------------------------------------------------------------------------------

// Whether a line may end before the letter at byte i. Ends at blanks are found without this.
static bool breaksBefore(std::string_view text, size_t i) {
    // A line may end after the hyphen of "well-known", but not after one that starts the text or
    // follows a blank, so "-5" stays whole. i must be at least 1.
    if (text[i - 1] == '-') return i > 1 && text[i - 2] != ' ';
    // In UTF-8, letters from U+3000 on begin with byte 0xe3 or more, so lower ones are turned away
    // without decoding.
    if (uint8_t(text[i]) < 0xe3) return false;
    size_t next;
    const uint32_t letter = readLetter(text, i, next);  // scripts without blanks
    return (letter >= 0x3041 && letter < 0xa000) || (letter >= 0xac00 && letter < 0xd7a4) ||
           (letter >= 0x20000 && letter < 0x30000);
}

TextLayout::TextLayout(std::string_view text, const TextStyle& style, std::vector<TextSpan> spans)
    : text_(text), style_(style), spans_(std::move(spans)) {
    const float size = sane(style.size);
    const Metrics face = metrics(style.font, size);
    ascent_ = face.ascent;
    lineHeight_ = face.height;
    std::vector<Shaped> shaped;
    std::vector<Glyph> all;
    size_t span = 0;
    // at may equal the size once, so an empty text still gets one line and "a\n" gets two.
    for (size_t at = 0; at <= text_.size();) {  // one paragraph after the other
        const size_t end = std::min(text_.find('\n', at), text_.size());
        shaped.clear();
        shape(text_, at, end, style.font, size, shaped);
        all.clear();
        size_t from = at, start = 0;        // the open line's first byte and glyph
        size_t breakTo = 0, breakFrom = 0;  // the last glyphs where it may end, and the next line begin
        float x = 0;
        for (const Shaped& form : shaped) {
            const bool blank = text_[form.byte] == ' ';
            // Several glyphs can share a byte; only the first of them may begin a line.
            const bool letter = all.empty() || all.back().byte != form.byte;
            // Glyphs without an advance get no spacing either: byteAt and caret know by it that
            // they must skip them.
            float advance = form.advance > 0 ? form.advance + style.letterSpacing : form.advance;
            if (blank) advance += 1.2f * style.outline;  // else the outlines on both sides would fill it
            if (!blank && letter && all.size() > std::max(start, breakFrom) && breaksBefore(text_, form.byte))
                breakTo = breakFrom = all.size();
            // Repeats while the carried letters and the new one are still too wide, and stops when
            // the open line has no glyph left, even if wrap is narrower than a letter. With
            // letters and blanks 10 wide, no outline and wrap 35, "ab cd" stands at 30 before c;
            // 40 is too much, so the line takes bytes 0 to 2 and the next begins at byte 3.
            while (style.wrap > 0 && !blank && letter && x + advance > style.wrap && all.size() > start) {
                if (breakFrom <= start) breakTo = breakFrom = all.size();  // within a word that is too long
                const size_t next = breakFrom < all.size() ? all[breakFrom].byte : form.byte;
                addLine(from, breakTo < all.size() ? all[breakTo].byte : form.byte, &all[start],
                        all.data() + breakTo);
                start = breakFrom;
                from = next;
                x = 0;
                // Letters after the break move to the new line, so its width starts with theirs.
                for (size_t i = start; i < all.size(); ++i) x += all[i].advance;
            }
            while (span < spans_.size() && spans_[span].to <= form.byte) ++span;
            // Spans must be sorted and must not overlap, because the index only moves on. A glyph
            // stores the index plus 1, which leaves 0 for no span.
            const bool inSpan = span < spans_.size() && spans_[span].from <= form.byte;
            all.push_back({form.byte, inSpan ? uint32_t(span + 1) : 0, form.glyph, form.face, form.level, 0,
                           form.dx, form.dy, advance});
            x += advance;
            if (blank) {
                // In "a  b" breakTo stays at the first blank while breakFrom moves past the
                // second, so a cut there leaves both out of the lines.
                if (breakFrom != all.size() - 1) breakTo = all.size() - 1;  // several count as one
                breakFrom = all.size();
            }
        }
        addLine(from, end, all.data() + start, all.data() + all.size());
        at = end + 1;
    }
    const float room = style.wrap > 0 ? style.wrap : width_;
    for (Line& line : lines_) line.x = (room - line.width) * leftShare(style.align);
    height_ = float(lines_.size()) * step() - style.leading;
}

// Takes glyphs in reading order, possibly none. The line's x stays 0 until the constructor aligns
// it.
void TextLayout::addLine(size_t from, size_t to, const Glyph* first, const Glyph* last) {
    const int begin = int(glyphs_.size());
    glyphs_.insert(glyphs_.end(), first, last);
    const auto start = glyphs_.begin() + begin, stop = glyphs_.end();
    int top = 0;
    for (auto glyph = start; glyph < stop; ++glyph) top = std::max<int>(top, glyph->level);
    // Each pass reverses the runs at its level or above, highest first. Levels 0 1 1 2 2 for a B C
    // 1 2 give a B C 2 1, then a 1 2 C B: the number is turned twice and reads forwards again.
    for (int level = top; level > 0; --level)  // from reading order to places from left to right
        for (auto glyph = start; glyph < stop;) {
            glyph = std::find_if(glyph, stop, [=](const Glyph& g) { return g.level >= level; });
            const auto end = std::find_if(glyph, stop, [=](const Glyph& g) { return g.level < level; });
            std::reverse(glyph, end);
            glyph = end;
        }
    float x = 0;
    for (auto glyph = start; glyph < stop; ++glyph) {
        glyph->x = x;
        x += glyph->advance;
    }
    lines_.push_back({from, to, begin, int(glyphs_.size()), 0, x});
    width_ = std::max(width_, x);
}

// ---- asking ------------------------------------------------------------------------------------

Point TextLayout::middle() const {
    const float w = style_.wrap > 0 ? style_.wrap : width_;
    // Lies 0.355 of the size above the first baseline, then half the way to the last line further
    // down: with three lines and a step of 20, 20 lower.
    return {w / 2, ascent_ - sane(style_.size) * 0.355f + float(lineCount() - 1) * step() / 2};
}
std::string_view TextLayout::line(int i) const {
    const Line& line = lines_[size_t(i)];
    return std::string_view(text_).substr(line.from, line.to - line.from);
}
int TextLayout::lineOf(size_t byte) const {
    const auto after = std::upper_bound(lines_.begin(), lines_.end(), byte,
                                        [](size_t b, const Line& l) { return b < l.from; });
    return std::max(0, int(after - lines_.begin()) - 1);
}
size_t TextLayout::byteAt(Point point) const {
    if (lines_.empty()) return 0;
    // Points above or below the text count for the first or last line.
    const Line& line = lines_[size_t(std::clamp(point.y / step(), 0.f, float(lines_.size() - 1)))];
    const Glyph* at = nullptr;  // the letter there, or the one at that end of the line
    for (int i = line.first; i < line.last; ++i) {
        const Glyph& glyph = glyphs_[size_t(i)];
        if (glyph.advance <= 0) continue;
        if (at && point.x < line.x + glyph.x) break;
        at = &glyph;
    }
    if (!at) return line.from;
    const bool rightHalf = point.x >= line.x + at->x + at->advance / 2;
    // In a letter 8 wide at x 10, points from 14 on mean the place after it. At odd levels, read
    // from right to left, the left half means that. line.to keeps the result in the line that was
    // hit.
    return rightHalf != bool(at->level & 1) ? std::min(nextLetter(text_, at->byte), line.to) : at->byte;
}
Point TextLayout::caret(size_t byte) const {
    if (lines_.empty()) return {};
    const int i = lineOf(byte);
    const Line& line = lines_[size_t(i)];
    const float y = float(i) * step();
    const Glyph* at = nullptr;  // the letter that begins there, or else the last before
    for (int k = line.first; k < line.last; ++k) {
        const Glyph& glyph = glyphs_[size_t(k)];
        // Looks for the greatest byte up to the wanted one, not the last glyph passed, because the
        // glyphs stand in order of place and not of reading.
        if (glyph.advance > 0 && glyph.byte <= byte && (!at || glyph.byte > at->byte)) at = &glyph;
    }
    if (!at) return {line.x, y};
    // A byte beyond the letter's own puts the caret on its far side, which is the left one at odd
    // levels.
    const bool rightSide = (at->byte < byte) != bool(at->level & 1);
    return {line.x + at->x + (rightSide ? at->advance : 0), y};
}
std::vector<Rect> TextLayout::areas(size_t from, size_t to) const {
    std::vector<Rect> all;
    // Also keeps to - 1 below from wrapping round when to is 0.
    if (from >= to) return all;
    // to itself is not included and may already begin the next line, hence to - 1.
    for (int i = lineOf(from), end = lineOf(to - 1); i <= end; ++i) {
        const Line& line = lines_[size_t(i)];
        bool open = false;
        for (int k = line.first; k < line.last; ++k) {
            const Glyph& glyph = glyphs_[size_t(k)];
            const bool in = glyph.byte >= from && glyph.byte < to;
            // Selected bytes that follow each other may stand apart where directions mix, so a
            // line can give several rectangles. Neighbours only widen the last one.
            if (in && !open) all.push_back({line.x + glyph.x, float(i) * step(), 0, lineHeight_});
            if (in) all.back().w = line.x + glyph.x + glyph.advance - all.back().x;
            open = in;
        }
    }
    return all;
}

// ---- drawing -----------------------------------------------------------------------------------

// Calls draw(mask, x, y, glyph) for each letter of the lines, x and y being the mask's corner.
template <class F>
void TextLayout::eachMask(float left, float top, bool outline, int from, int to, F draw) const {
    GlyphLook look{sane(style_.size)};
    if (outline) look.outline = std::min(style_.outline, 40.f);
    for (int i = from; i < to; ++i) {
        const Line& line = lines_[size_t(i)];
        const float base = top + float(i) * step() + ascent_;
        for (int k = line.first; k < line.last; ++k) {
            const Glyph& glyph = glyphs_[size_t(k)];
            // Places are rounded to quarter pixels across and whole pixels down. 10.3 gives 41.7,
            // so 41 quarters: pixel 10 and quarter 1. Left of zero it fits too: -1 quarter is
            // pixel -1 and quarter 3.
            const int quarters = down((left + line.x + glyph.x + glyph.dx) * 4 + 0.5f);
            look.quarter = quarters & 3;
            look.bold = glyph.span && spans_[glyph.span - 1].bold;
            look.italic = glyph.span && spans_[glyph.span - 1].italic;
            const GlyphMask& mask = glyphMask(glyph.face, glyph.id, look);
            draw(mask, (quarters >> 2) + mask.left, int(std::lround(base - glyph.dy)) - mask.top, glyph);
        }
    }
}

// The bars below underlined letters, in one piece where their colour allows.
std::vector<TextLayout::Bar> TextLayout::underlines(float left, float top, int from, int to) const {
    std::vector<Bar> all;
    const float size = sane(style_.size);
    for (int i = from; i < to; ++i) {
        const Line& line = lines_[size_t(i)];
        const int y = int(std::lround(top + float(i) * step() + ascent_ + size / 10));
        for (int k = line.first; k < line.last; ++k) {
            const Glyph& glyph = glyphs_[size_t(k)];
            if (!style_.underline && !(glyph.span && spans_[glyph.span - 1].underline)) continue;
            const float x = left + line.x + glyph.x;
            // Both ends are rounded by themselves, not the width, so that bars of neighbouring
            // letters meet and can be joined. The height is at least one pixel; size 28 gives 2.
            const IRect bar{int(std::lround(x)), y, int(std::lround(x + glyph.advance)),
                            y + std::max(1, int(size / 14 + 0.5f))};
            if (!all.empty() && all.back().color == colorOf(glyph) && all.back().area.x1 == bar.x0 &&
                all.back().area.y0 == y)
                all.back().area.x1 = bar.x1;
            else
                all.push_back({bar, colorOf(glyph)});
        }
    }
    return all;
}

// Outline and foot are one form in one colour. They are put together first, so that neither soft edges nor a
// half transparent ink count twice.
void TextLayout::drawOutline(Bitmap& to, IRect clip, float left, float top, int first, int last,
                             const std::vector<Bar>& bars) const {
    IRect box;
    // The first pass only measures, so that the form need not be larger than the letters, bars and
    // foot inside the clip.
    eachMask(left, top, true, first, last, [&](const GlyphMask& mask, int x, int y, const Glyph&) {
        box = box | IRect{x, y, x + mask.w, y + mask.h};
    });
    const int grow = int(std::lround(style_.outline));
    auto around = [grow](const IRect& area) {
        return IRect{area.x0 - grow, area.y0 - grow, area.x1 + grow, area.y1 + grow};
    };
    for (const Bar& bar : bars) box = box | around(bar.area);
    // The foot is split into whole rows and 256ths of a row: 2.5 becomes 2 and 128.
    const int down = int(style_.foot), part = int((style_.foot - float(down)) * 256);
    box = IRect{box.x0, box.y0 - 1, box.x1, box.y1 + down + 1} & clip;
    if (box.empty()) return;

    const int width = box.w();
    std::vector<uint8_t> form(size_t(width) * size_t(box.h()));
    auto at = [&](int x, int y) { return &form[size_t((y - box.y0) * width + x - box.x0)]; };
    eachMask(left, top, true, first, last, [&](const GlyphMask& mask, int x, int y, const Glyph&) {
        const IRect area = box & IRect{x, y, x + mask.w, y + mask.h};
        for (int row = area.y0; row < area.y1 && area.x0 < area.x1; ++row)
            px->join(at(area.x0, row), &mask.px[size_t((row - y) * mask.w + area.x0 - x)], area.w());
    });
    for (const Bar& bar : bars) {
        const IRect area = box & around(bar.area);
        for (int y = area.y0; y < area.y1 && area.x0 < area.x1; ++y)
            std::fill_n(at(area.x0, y), area.w(), uint8_t(255));
    }
    // Runs from the bottom up, since a row must read those above it before they get their own
    // foot. At y = down + 1 the row called further is row 0; one step more would leave the form.
    if (style_.foot > 0)
        for (int y = box.h() - 1; y > down; --y) {  // each row takes from those above it
            uint8_t* row = &form[size_t(y * width)];
            const uint8_t *above = row - down * width, *further = above - width;
            px->foot(row, above, further, width, part);
        }
    const uint32_t ink = premul(style_.outlineColor);
    uint32_t* pixels = to.edit();
    for (int y = box.y0; y < box.y1; ++y)
        px->stamp(pixels + y * to.stride() + box.x0, at(box.x0, y), width, ink);
}

void TextLayout::draw(Bitmap& to, IRect clip, float left, float top, int first, int last) const {
    const std::vector<Bar> bars = underlines(left, top, first, last);
    // The outline of all lines comes before the first letter, so it covers no neighbour's face.
    // Bars come last and lie over the letters.
    if (style_.outline > 0) drawOutline(to, clip, left, top, first, last, bars);
    uint32_t* pixels = to.edit();
    eachMask(left, top, false, first, last, [&](const GlyphMask& mask, int x, int y, const Glyph& glyph) {
        const uint32_t color = premul(colorOf(glyph));
        const IRect area = clip & IRect{x, y, x + mask.w, y + mask.h};
        for (int row = area.y0; row < area.y1 && area.x0 < area.x1; ++row)
            px->stamp(pixels + row * to.stride() + area.x0,
                      &mask.px[size_t((row - y) * mask.w + area.x0 - x)], area.w(), color);
    });
    for (const Bar& bar : bars) {
        const IRect area = clip & bar.area;
        for (int y = area.y0; y < area.y1 && area.x0 < area.x1; ++y)
            px->overFill(pixels + y * to.stride() + area.x0, premul(bar.color), area.w());
    }
}
void TextLayout::drawTo(Bitmap& to, float x, float y) const {
    draw(to, {0, 0, to.width(), to.height()}, x, y, 0, lineCount());
}

static constexpr int largest = 8192;  // pixels of a picture's side, however long a text from outside is

// Where the lines surely have room. Accents and letters of other scripts may reach further.
IRect TextLayout::room(int first, int last) const {
    // Built from the layout's measures, not from single letters, so texts of equal width and style
    // usually get equal boxes and the other render can take over pixels. Outline 2.5 and foot 1
    // give a margin of 4 + 2 = 6.
    const float top = float(first) * step(), width = style_.wrap > 0 ? style_.wrap : width_;
    const int margin = int(std::ceil(style_.outline + style_.foot)) + 2;
    return {-margin, int(top) - margin, int(std::ceil(width)) + margin,
            int(std::ceil(top + float(last - first - 1) * step() + lineHeight_)) + margin};
}
// A letter's place in the picture, with a free pixel on each side.
static IRect placeOf(const GlyphMask& mask, int x, int y) {
    return mask.w ? IRect{x - 1, y - 1, x + mask.w + 1, y + mask.h + 1} : IRect{};
}
TextLayout::Drawn TextLayout::render(int firstLine, int lines) const {
    // lines is cut to the line count before the sum, so that a huge number cannot overflow it.
    const int last = std::min(lineCount(), firstLine + std::min(lines, lineCount()));
    IRect box = room(firstLine, last);
    eachMask(0, 0, style_.outline > 0, firstLine, last,
             [&](const GlyphMask& mask, int x, int y, const Glyph&) { box = box | placeOf(mask, x, y); });
    // The corner is returned because the picture begins left of and above the layout's origin:
    // with x0 at -6 the origin is at pixel 6. What goes beyond the largest side is cut off.
    Drawn drawn{make<Bitmap>(std::min(box.w(), largest), std::min(box.h(), largest)), box.x0, box.y0};
    draw(*drawn.picture, {0, 0, drawn.picture->width(), drawn.picture->height()}, float(-box.x0),
         float(-box.y0), firstLine, last);
    return drawn;
}

// A countdown changes by a letter or two: the others are taken over as they were drawn.
TextLayout::Drawn TextLayout::render(const TextLayout& before, const Drawn& shown) const {
    const auto simple = [](const TextLayout& layout) {
        return layout.lineCount() == 1 && layout.spans_.empty() && !layout.style_.underline;
    };
    // shown must be the picture rendered from before. Whatever breaks the conditions here or below
    // leads to a full rendering.
    if (!shown.picture || !simple(*this) || !simple(before) || style_ != before.style_) return render();
    const float left = lines_[0].x;
    const size_t count = glyphs_.size(), countBefore = before.glyphs_.size();
    // x is compared too, so a letter that only moved counts as changed.
    const auto alike = [&](const Glyph& a, const Glyph& b) {
        return a.id == b.id && a.face == b.face && a.x == b.x && a.dx == b.dx && a.dy == b.dy;
    };
    size_t same = 0;
    while (same < std::min(count, countBefore) && alike(glyphs_[same], before.glyphs_[same])) ++same;
    // Counts from the end, but not into the letters already matched: "aa" and "aaa" share two at
    // the front and so none at the end. From "12:34" to "12:44", with digits of equal width, 3 and
    // 1 match and one digit is drawn.
    size_t sameEnd = 0;
    while (sameEnd < std::min(count, countBefore) - same &&
           alike(glyphs_[count - 1 - sameEnd], before.glyphs_[countBefore - 1 - sameEnd]))
        ++sameEnd;
    if (same + sameEnd == 0 || left != before.lines_[0].x) return render();

    IRect now = room(0, 1), old = before.room(0, 1), changed;
    const auto span = [&](const TextLayout& layout, IRect& box) {
        const size_t end = layout.glyphs_.size() - sameEnd;
        size_t i = 0;
        // i counts glyphs, which works because eachMask calls back for blanks too. changed gathers
        // the old letters as well as the new, or remains of the old would stay beside narrower
        // ones.
        layout.eachMask(0, 0, style_.outline > 0, 0, 1,
                        [&](const GlyphMask& mask, int x, int y, const Glyph&) {
                            const IRect area = placeOf(mask, x, y);
                            box = box | area;
                            if (i >= same && i < end) changed = changed | area;
                            ++i;
                        });
    };
    span(*this, now);
    span(before, old);
    const Bitmap& from = *shown.picture;
    // The old picture's size must match the box found for before; a picture cut at the largest
    // side does not. The corners must agree as well, or the copied pixels would be shifted.
    const bool fits = now.w() <= largest && from.width() == old.w() && from.height() == now.h();
    if (!fits || now.x0 != old.x0 || now.y0 != old.y0) return render();
    Drawn drawn{make<Bitmap>(now.w(), now.h()), now.x0, now.y0};
    Bitmap& to = *drawn.picture;
    const int x0 = changed.x0 - now.x0, x1 = changed.x1 - now.x0;
    to.set(from, {0, 0, x0, now.h()}, 0, 0);
    to.set(from, {x1, 0, now.w() - x1, now.h()}, x1, 0);
    // Draws the whole line clipped to the strip, so that outlines of unchanged neighbours reaching
    // into it are there again. The strip has full height, which covers the foot.
    draw(to, {x0, 0, x1, now.h()}, float(-now.x0), float(-now.y0), 0, 1);
    return drawn;
}
TextLayout TextLayout::enlarged(float times) const {
    TextLayout larger = *this;
    const auto grow = [times](auto&... values) { ((values *= times), ...); };
    TextStyle& style = larger.style_;
    // Limited before it is multiplied, as the glyphs were placed for the limited size: 0.5 counts
    // as 1 and doubles to 2.
    style.size = sane(style.size);
    grow(style.size, style.outline, style.foot, style.wrap, style.letterSpacing, style.leading);
    grow(larger.width_, larger.height_, larger.lineHeight_, larger.ascent_);
    for (Glyph& glyph : larger.glyphs_) grow(glyph.x, glyph.dx, glyph.dy, glyph.advance);
    for (Line& line : larger.lines_) grow(line.x, line.width);
    return larger;
}
float TextLayout::enlargement(const Matrix& at) const {
    // In steps, so that letters that grow and shrink are not drawn anew in every frame.
    const bool upright = at.b == 0 && at.c == 0;
    // A turned or slanted matrix has its scale spread over two numbers, so the lengths of its two
    // axes are taken.
    const float seen = upright ? std::max(std::abs(at.a), std::abs(at.d))
                               : std::max(std::hypot(at.a, at.b), std::hypot(at.c, at.d));
    // Steps are halves: 1.3 becomes 1.5. The result stays from 1 to 4, and the enlarged size
    // within the 400 of sane(), so size 200 stops at 2.
    return std::max(1.f, std::min({std::round(seen * 2) / 2, 4.f, 400 / sane(style_.size)}));
}
// The corner's offset is dropped: the text stands inside the picture behind its margin.
Ref<Bitmap> textBitmap(std::string_view text, const TextStyle& style) {
    return TextLayout(text, style).render().picture;
}

}  // namespace platform
