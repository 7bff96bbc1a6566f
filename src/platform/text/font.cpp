#include "platform/text/font.h"
#include <cmath>
#include <cstring>
#include <fstream>
#include <iterator>
#include <unordered_map>
#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_STROKER_H
#include FT_GLYPH_H
#include FT_OUTLINE_H
#include <hb.h>
#include <hb-ft.h>
#include "platform/base/log.h"
#include "platform/draw/library.h"

namespace platform {
namespace {

struct Face {
    FT_Face ft = nullptr;
    hb_font_t* hb = nullptr;
    float size = 0;
    std::string file;  // of the system's faces
    void setSize(float s) {
        if (s == size) return;
        size = s;
        FT_Set_Char_Size(ft, FT_F26Dot6(s * 64), 0, 72, 72);
        hb_ft_font_changed(hb);
    }
};

struct Faces {
    FT_Library lib = nullptr;
    FT_Stroker stroker = nullptr;
    hb_buffer_t* buffer = hb_buffer_create();
    std::vector<Face> list;  // by Font first, then the system's
    bool searched = false;
    std::unordered_map<uint64_t, GlyphMask> masks;

    Faces() {
        FT_Init_FreeType(&lib);
        FT_Stroker_New(lib, &stroker);
        for (const char* name : {"display.ttf", "sans.ttf", "mono.ttf"})
            if (!open(embeddedFile(name), {})) logLine(std::string("The font ") + name + " cannot be read");
    }
    bool open(std::string_view data, std::string file) {
        Face f;
        f.file = std::move(file);
        if (!f.file.empty()) data = f.file;
        if (FT_New_Memory_Face(lib, reinterpret_cast<const FT_Byte*>(data.data()), FT_Long(data.size()), 0,
                               &f.ft))
            return false;
        FT_Set_Char_Size(f.ft, 14 * 64, 0, 72, 72);
        f.hb = hb_ft_font_create(f.ft, nullptr);
        hb_ft_font_set_load_flags(f.hb, FT_LOAD_NO_HINTING);
        list.push_back(std::move(f));
        return true;
    }
    // Names come in any script: faces for the rest are looked for when the first such letter comes.
    void search() {
        searched = true;
        list.reserve(16);
        for (const char* path : {"/usr/share/fonts/opentype/noto/NotoSansCJK-Bold.ttc",
                                 "/usr/share/fonts/truetype/droid/DroidSansFallbackFull.ttf",
                                 "/usr/share/fonts/truetype/wqy/wqy-zenhei.ttc",
                                 "/usr/share/fonts/truetype/noto/NotoSansThai-Bold.ttf",
                                 "/usr/share/fonts/truetype/noto/NotoSansDevanagari-Bold.ttf"}) {
            std::ifstream f(path, std::ios::binary);
            if (f) open({}, std::string(std::istreambuf_iterator<char>(f), {}));
        }
    }
    uint8_t faceFor(uint32_t letter, Font font) {
        const size_t own = size_t(font), sans = size_t(Font::Sans);
        if (FT_Get_Char_Index(list[own].ft, letter)) return uint8_t(own);
        if (FT_Get_Char_Index(list[sans].ft, letter)) return uint8_t(sans);
        if (letter < 0x300) return uint8_t(own);
        if (!searched) search();
        for (size_t i = size_t(Font::Mono) + 1; i < list.size(); ++i)
            if (FT_Get_Char_Index(list[i].ft, letter)) return uint8_t(i);
        return uint8_t(sans);
    }
};
Faces& faces() {
    static auto* f = new Faces;  // glyphs are needed until the very end
    return *f;
}

uint32_t letterAt(std::string_view s, size_t i, size_t& next) {
    const uint8_t c = uint8_t(s[i]);
    const int more = c >= 0xf0 ? 3 : c >= 0xe0 ? 2 : c >= 0xc0 ? 1 : 0;
    uint32_t u = more == 3 ? c & 7 : more == 2 ? c & 15 : more == 1 ? c & 31 : c;
    next = i + 1;
    for (int k = 0; k < more && next < s.size() && (uint8_t(s[next]) & 0xc0) == 0x80; ++k)
        u = u << 6 | (uint8_t(s[next++]) & 63);
    return u;
}
bool joins(uint32_t u) {  // marks and joiners stay with the letter before them
    return (u >= 0x300 && u < 0x370) || u == 0x200d || (u >= 0xfe00 && u < 0xfe10) ||
           (u >= 0x1ab0 && u < 0x1b00) || (u >= 0x20d0 && u < 0x2100);
}

}  // namespace

Metrics metrics(Font font, float size) {
    const FT_Face f = faces().list[size_t(font)].ft;
    const float em = size / float(f->units_per_EM);
    return {std::round(float(f->ascender) * em), std::round(float(f->height) * em)};
}

void shape(std::string_view text, size_t from, size_t to, Font font, float size, std::vector<Shaped>& out) {
    Faces& all = faces();
    auto run = [&](size_t a, size_t b, uint8_t face) {
        Face& f = all.list[face];
        f.setSize(size);
        hb_buffer_clear_contents(all.buffer);
        hb_buffer_add_utf8(all.buffer, text.data(), int(text.size()), unsigned(a), int(b - a));
        hb_buffer_guess_segment_properties(all.buffer);
        hb_shape(f.hb, all.buffer, nullptr, 0);
        unsigned n;
        const auto* info = hb_buffer_get_glyph_infos(all.buffer, &n);
        const auto* pos = hb_buffer_get_glyph_positions(all.buffer, &n);
        for (unsigned i = 0; i < n; ++i)
            out.push_back({info[i].codepoint, info[i].cluster, face, float(pos[i].x_offset) / 64,
                           float(pos[i].x_advance) / 64});
    };
    size_t start = from;
    int face = -1;
    for (size_t i = from, next; i < to; i = next) {
        const uint32_t u = letterAt(text, i, next);
        if (joins(u) || (u == ' ' && face >= 0)) continue;
        const int f = all.faceFor(u, font);
        if (face >= 0 && f != face) {
            run(start, i, uint8_t(face));
            start = i;
        }
        face = f;
    }
    if (start < to) run(start, to, uint8_t(std::max(face, 0)));
}

const GlyphMask& glyphMask(uint8_t face, uint32_t id, float s, int quarter, float outline) {
    Faces& all = faces();
    const uint64_t key = uint64_t(id) | uint64_t(face) << 18 | uint64_t(s * 4) << 24 |
                         uint64_t(quarter) << 40 | uint64_t(outline * 8 + 0.5f) << 42;
    if (all.masks.size() > 20000) all.masks.clear();
    auto [it, fresh] = all.masks.try_emplace(key);
    GlyphMask& m = it->second;
    if (!fresh) return m;
    Face& f = all.list[face];
    f.setSize(s);
    if (FT_Load_Glyph(f.ft, id, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP) ||
        f.ft->glyph->format != FT_GLYPH_FORMAT_OUTLINE)
        return m;
    FT_Outline_Translate(&f.ft->glyph->outline, quarter * 16, 0);
    FT_Glyph g;
    if (FT_Get_Glyph(f.ft->glyph, &g)) return m;
    if (outline > 0) {  // the whole band: its outer border alone leaves holes in narrow letters
        FT_Stroker_Set(all.stroker, FT_Fixed(outline * 64), FT_STROKER_LINECAP_ROUND,
                       FT_STROKER_LINEJOIN_ROUND, 0);
        FT_Glyph_Stroke(&g, all.stroker, true);
    }
    if (!FT_Glyph_To_Bitmap(&g, FT_RENDER_MODE_NORMAL, nullptr, true)) {
        const auto* b = reinterpret_cast<FT_BitmapGlyph>(g);
        m.w = int(b->bitmap.width);
        m.h = int(b->bitmap.rows);
        m.left = b->left;
        m.top = b->top;
        m.px.resize(size_t(m.w) * size_t(m.h));
        for (int y = 0; y < m.h; ++y)
            std::memcpy(m.px.data() + y * m.w, b->bitmap.buffer + y * b->bitmap.pitch, size_t(m.w));
    }
    FT_Done_Glyph(g);
    return m;
}

}  // namespace platform
