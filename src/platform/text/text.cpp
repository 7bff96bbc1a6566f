/*
 * Lays out text with HarfBuzz, draws it with FreeType and keeps the results for labels. setFont()
 * comes first, since without a face a layout gets no lines. The TextLayout constructor shapes one
 * paragraph after the other and breaks it into lines of glyphs, which drawing, byteAt() and
 * caret() then read. Layouts share one global face whose size changes as they are made and drawn,
 * so setSize() has to come before any use that depends on it. Label lays out and renders again
 * only when its text, style or spans have changed.
 */
#include "platform/text/text.h"
#include "platform/draw/render.h"
#include <algorithm>
#include <cmath>
#include <cstring>
#include <unordered_map>
#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_STROKER_H
#include FT_GLYPH_H
#include FT_OUTLINE_H
#include <hb.h>
#include <hb-ft.h>

namespace platform {
namespace {

// Coverage of one glyph, a byte per pixel and rows without gaps. left and top lead from the pen on
// the baseline to the upper left pixel, with top counted upwards.
struct Mask {
    std::vector<uint8_t> px;
    int w = 0, h = 0, left = 0, top = 0;
};

struct Face {
    FT_Library lib = nullptr;
    FT_Face ft = nullptr;
    hb_font_t* hb = nullptr;
    hb_buffer_t* buffer = nullptr;
    FT_Stroker stroker = nullptr;
    float size = 0;
    std::unordered_map<uint64_t, Mask> masks;  // glyph, size, quarter-pixel place, outline
    void setSize(float s) {
        if (s == size) return;
        size = s;
        // FreeType counts in 64ths of a point, and at 72 dpi a point is a pixel. HarfBuzz keeps
        // its own scale and has to be told of the change.
        FT_Set_Char_Size(ft, FT_F26Dot6(s * 64), 0, 72, 72);
        hb_ft_font_changed(hb);
    }
    // The reference stays good while other masks are added, but setFont() clears them.
    const Mask& mask(uint32_t id, float s, int quarter, float outline) {
        // Sizes are told apart in steps of a quarter and outlines in eighths: size 14.5 is stored
        // as 58, outline 1.5 as 12.
        uint64_t key = uint64_t(id) | uint64_t(s * 4) << 20 | uint64_t(quarter) << 36 |
                       uint64_t(outline * 8 + 0.5f) << 40;
        auto [it, fresh] = masks.try_emplace(key);
        Mask& m = it->second;
        if (!fresh) return m;
        setSize(s);
        // A glyph that cannot be loaded leaves its empty mask in the cache, so it draws nothing
        // and is not tried again.
        if (FT_Load_Glyph(ft, id, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP) ||
            ft->glyph->format != FT_GLYPH_FORMAT_OUTLINE)
            return m;
        // A pixel has 64 units, so place 3 moves the outline by 48 units, three quarters of a
        // pixel.
        FT_Outline_Translate(&ft->glyph->outline, quarter * 16, 0);
        FT_Glyph g;
        FT_Get_Glyph(ft->glyph, &g);
        if (outline > 0) {
            FT_Stroker_Set(stroker, FT_Fixed(outline * 64), FT_STROKER_LINECAP_ROUND,
                           FT_STROKER_LINEJOIN_ROUND, 0);
            FT_Glyph_Stroke(&g, stroker,
                            true);  // the whole band: its outer border alone leaves holes in narrow letters
        }
        // Success replaces g by the bitmap and frees the old glyph; on failure g is unchanged.
        // Either way one glyph is left to free below.
        if (!FT_Glyph_To_Bitmap(&g, FT_RENDER_MODE_NORMAL, nullptr, true)) {
            auto* b = reinterpret_cast<FT_BitmapGlyph>(g);
            m.w = int(b->bitmap.width);
            m.h = int(b->bitmap.rows);
            m.left = b->left;
            m.top = b->top;
            m.px.resize(size_t(m.w) * size_t(m.h));
            // Rows in FreeType's bitmap may be longer than the glyph is wide, hence the copy row
            // by row.
            for (int y = 0; y < m.h; ++y)
                std::memcpy(m.px.data() + y * m.w, b->bitmap.buffer + y * b->bitmap.pitch, size_t(m.w));
        }
        FT_Done_Glyph(g);
        return m;
    }
} face;

}  // namespace

// FreeType reads from the data without copying it, so the caller has to keep it for as long as the
// font is in use.
void setFont(const void* data, size_t size) {
    if (!face.lib) {
        FT_Init_FreeType(&face.lib);
        FT_Stroker_New(face.lib, &face.stroker);
        face.buffer = hb_buffer_create();
    }
    face.masks.clear();
    // No text has this size, so the next setSize() is sure to reach the new face.
    face.size = 0;
    // The HarfBuzz font refers to the FreeType face and has to go before it.
    if (face.hb) hb_font_destroy(face.hb);
    if (face.ft) FT_Done_Face(face.ft);
    FT_New_Memory_Face(face.lib, static_cast<const FT_Byte*>(data), FT_Long(size), 0, &face.ft);
    FT_Set_Char_Size(face.ft, 14 * 64, 0, 72, 72);
    face.hb = hb_ft_font_create(face.ft, nullptr);
    // The same flag as for the masks, so that advances fit the drawn forms.
    hb_ft_font_set_load_flags(face.hb, FT_LOAD_NO_HINTING);
}

TextLayout::TextLayout(std::string_view text, const TextStyle& style, std::vector<TextSpan> spans)
    : text_(text), style_(style), spans_(std::move(spans)) {
    if (!face.ft) return;
    face.setSize(style.size);
    float em = style.size / float(face.ft->units_per_EM);
    // Font units become pixels: an ascender of 1900 in an em of 2048 is 14.8 at size 16, rounded
    // to 15.
    ascent_ = std::round(float(face.ft->ascender) * em);
    lineHeight_ = std::round(float(face.ft->height) * em);
    size_t at = 0;
    // With <= an empty text still gets one line, and so does the empty end after a last line feed.
    while (at <= text_.size()) {  // one paragraph after the other
        size_t end = std::min(text_.find('\n', at), text_.size());
        hb_buffer_clear_contents(face.buffer);
        // HarfBuzz gets the whole text and the range to shape, so clusters are bytes in the whole
        // text and can be compared with the spans.
        hb_buffer_add_utf8(face.buffer, text_.data(), int(text_.size()), unsigned(at), int(end - at));
        hb_buffer_guess_segment_properties(face.buffer);
        hb_shape(face.hb, face.buffer, nullptr, 0);
        unsigned n;
        auto* info = hb_buffer_get_glyph_infos(face.buffer, &n);
        auto* pos = hb_buffer_get_glyph_positions(face.buffer, &n);
        int first = int(glyphs_.size()), space = -1;
        float x = 0, spaceX = 0;
        size_t from = at;
        auto close = [&](int last, size_t to, float w) {
            lines_.push_back({from, to, first, last, 0, w});
            width_ = std::max(width_, w);
        };
        for (unsigned i = 0; i < n; ++i) {
            bool blank = text_[info[i].cluster] == ' ';
            float adv = float(pos[i].x_advance) / 64 + style.letterSpacing;
            if (blank) {
                space = int(glyphs_.size());
                // A blank never causes a break itself; it may hang over the edge and only marks
                // where the line can end.
                spaceX = x;
            } else if (style.wrap > 0 && x + adv > style.wrap && int(glyphs_.size()) > first) {
                if (space >= 0) {  // break at the last space
                    // The blank belongs to neither line. With wrap 50, a blank at 40 and a letter
                    // from 44 to 49, a next letter of 8 does not fit: the line closes at width 40.
                    close(space, glyphs_[size_t(space)].byte, spaceX);
                    first = space + 1;
                    from = glyphs_[size_t(space)].byte + 1;
                } else {
                    close(int(glyphs_.size()), info[i].cluster, x);
                    first = int(glyphs_.size());
                    from = info[i].cluster;
                }
                // Glyphs after the break move to the start of the new line. In that example back
                // is 44, so the letter goes to 0 and x to 5.
                float back = first < int(glyphs_.size()) ? glyphs_[size_t(first)].x : x;
                for (size_t k = size_t(first); k < glyphs_.size(); ++k) glyphs_[k].x -= back;
                x -= back;
                space = -1;
            }
            uint8_t slot = 0;
            // Slot 0 means no span, otherwise it is the index plus one. Where spans overlap, the
            // last one wins.
            for (size_t k = 0; k < spans_.size(); ++k)
                if (info[i].cluster >= spans_[k].from && info[i].cluster < spans_[k].to)
                    slot = uint8_t(k + 1);
            glyphs_.push_back(
                {info[i].codepoint, x + float(pos[i].x_offset) / 64, adv, info[i].cluster, slot});
            x += adv;
        }
        close(int(glyphs_.size()), end, x);
        at = end + 1;
    }
    // Lines are placed within the wrap width, or within the widest line if there is none.
    float room = style.wrap > 0 ? style.wrap : width_;
    for (Line& l : lines_)
        l.x = style.align == Align::Left    ? 0
              : style.align == Align::Right ? room - l.width
                                            : (room - l.width) / 2;
    // Leading stands between lines and not below the last: three lines of 16 with leading 2 make
    // 52.
    height_ = float(lines_.size()) * (lineHeight_ + style.leading) - style.leading;
}

// Points above or below the text count for the first or last line. The left half of a glyph gives
// its own byte, the right half leads on to the next.
size_t TextLayout::byteAt(Point p) const {
    if (lines_.empty()) return 0;
    int i = std::clamp(int(p.y / (lineHeight_ + style_.leading)), 0, int(lines_.size()) - 1);
    const Line& l = lines_[size_t(i)];
    for (int g = l.first; g < l.last; ++g)
        if (p.x - l.x < glyphs_[size_t(g)].x + glyphs_[size_t(g)].advance / 2) return glyphs_[size_t(g)].byte;
    return l.to;
}
Point TextLayout::caret(size_t byte) const {
    for (size_t i = 0; i < lines_.size(); ++i) {
        const Line& l = lines_[i];
        // Where a word was broken, the end of one line and the start of the next are the same
        // byte, and the caret stays on the upper line.
        if (byte > l.to && i + 1 < lines_.size()) continue;
        for (int g = l.first; g < l.last; ++g)
            if (glyphs_[size_t(g)].byte >= byte)
                return {l.x + glyphs_[size_t(g)].x, float(i) * (lineHeight_ + style_.leading)};
        return {l.x + l.width, float(i) * (lineHeight_ + style_.leading)};
    }
    return {};
}

static void stamp(uint32_t* row, const uint8_t* m, int n, uint32_t c) {  // c through a coverage mask
    for (int i = 0; i < n; ++i) {
        // Widens 0..255 to 0..256, so that full coverage divided by 256 leaves the color
        // unchanged.
        uint32_t a = m[i] + (m[i] >> 7u), d = row[i];
        // Two channels share one multiplication, as 8 bits times at most 256 fit into the 16 bits
        // each has. c has to be premultiplied.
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
        // Baselines stand on whole pixel rows; only across does a glyph get quarter steps.
        int by = int(std::lround(oy + float(i) * (lineHeight_ + style_.leading) + ascent_));
        for (int g = l.first; g < l.last; ++g) {
            const Glyph& gl = glyphs_[size_t(g)];
            float gx = ox + l.x + gl.x;
            // Rounds to the nearest quarter: 10.3 gives q 41, thus pixel 10 and place 1. floor and
            // the shift keep this right left of zero, where -0.3 becomes pixel -1 and place 3.
            int q = int(std::floor(gx * 4 + 0.5f)), ix = q >> 2;
            const Mask& m = face.mask(gl.id, style_.size, q & 3, outline ? style_.outline : 0);
            uint32_t c = base;
            if (!outline && gl.slot) c = premul(spans_[gl.slot - 1u].color);
            // Cuts the mask to the bitmap; the source pointer below skips the same columns and
            // rows.
            int x0 = std::max(0, ix + m.left), x1 = std::min(to.width(), ix + m.left + m.w);
            for (int y = std::max(0, by - m.top), e = std::min(to.height(), by - m.top + m.h);
                 y < e && x0 < x1; ++y)
                stamp(px + y * to.stride() + x0, m.px.data() + (y - by + m.top) * m.w + (x0 - ix - m.left),
                      x1 - x0, c);
            if (!outline && (gl.slot ? spans_[gl.slot - 1u].underline : style_.underline)) {
                int t = std::max(1, int(style_.size / 14 + 0.5f));
                // Drawn glyph by glyph and widened to whole pixels, so that the pieces join.
                // Pixels are set, not blended, so a translucent line is no denser where they
                // overlap.
                for (int y = by + 2; y < std::min(to.height(), by + 2 + t); ++y)
                    for (int x = std::max(0, int(gx)); x < std::min(to.width(), int(gx + gl.advance + 0.99f));
                         ++x)
                        px[y * to.stride() + x] = c;
            }
        }
    }
}
void TextLayout::drawTo(Bitmap& to, float x, float y) const {
    // The outlines of the whole text come first, or that of one letter would cover the filling of
    // its neighbour.
    if (style_.outline > 0) drawGlyphs(to, x, y, true);
    drawGlyphs(to, x, y, false);
}
Ref<Bitmap> TextLayout::render(int* left, int* top) const {
    int g = int(std::ceil(style_.outline)) + 2;
    // Centered and right lines were placed within the wrap width, so the bitmap needs all of it.
    // Left ones need just the widest line.
    float room = style_.wrap > 0 && style_.align != Align::Left ? style_.wrap : width_;
    auto b = make<Bitmap>(int(std::ceil(room)) + 2 * g, int(std::ceil(height_)) + 2 * g);
    drawTo(*b, float(g), float(g));
    // Tells where the bitmap goes relative to the text's origin, as the margin for the outline
    // lies outside it.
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
    // Compared at each call, so text, style and spans can be changed without telling the label.
    // Dropping the picture makes paint() render anew.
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
    // Has to come before the picture is looked at, since it drops one that is out of date.
    auto& l = layout();
    if (text.empty()) return;
    if (!cache_.picture) cache_.picture = l.render(&cache_.x, &cache_.y);
    r.picture(*cache_.picture, Matrix::shift(float(cache_.x), float(cache_.y)), true, true);
}

}  // namespace platform
