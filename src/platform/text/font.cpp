/*
 * Opens the embedded faces, picks one that has given letters, shapes runs of text with HarfBuzz
 * and draws single glyphs with FreeType into coverage masks. A face is known everywhere by its
 * index in one shared list: faceFor returns it, shapeRun writes it into the shaped forms, and
 * glyphMask takes it back to draw them. The shared state is built on first use, and system faces
 * are opened once the embedded ones fail to have a letter. HarfBuzz and FreeType hold their sizes
 * apart, so shapeRun and glyphMask each set their own.
 */
#include "platform/text/font.h"
#include <array>
#include <cmath>
#include <cstring>
#include <unordered_map>
#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_STROKER_H
#include FT_GLYPH_H
#include FT_OUTLINE_H
#include <hb.h>
#include "platform/base/log.h"
#include "platform/draw/library.h"

namespace platform {
namespace {

struct Face {
    FT_Face ft = nullptr;
    hb_font_t* hb = nullptr;
    bool thin = false;  // its letters are made bolder, to match the game's heavy ones
    // The size last set on ft, so that glyphMask can skip setting it again; 0 until the first
    // glyph.
    float size = 0;
};

// Where systems keep faces for scripts that ours lack. The first that has the letter is taken.
struct SystemFace {
    const char* path;
    bool thin;
};
constexpr SystemFace systemFaces[] = {
    {"/usr/share/fonts/opentype/noto/NotoSansCJK-Black.ttc", false},
    {"/usr/share/fonts/opentype/noto/NotoSansCJK-Bold.ttc", false},
    {"/usr/share/fonts/truetype/wqy/wqy-microhei.ttc", true},
    {"/usr/share/fonts/truetype/wqy/wqy-zenhei.ttc", true},
    {"/usr/share/fonts/truetype/droid/DroidSansFallbackFull.ttf", true},
    {"/usr/share/fonts/truetype/noto/NotoSansThai-Bold.ttf", false},
    {"/usr/share/fonts/truetype/noto/NotoSansDevanagari-Bold.ttf", false},
    {"/usr/share/fonts/truetype/ancient-scripts/Symbola_hint.ttf", true},  // emoji, in one colour
    {"/system/fonts/NotoSansCJK-Regular.ttc", true},
    {"/System/Library/Fonts/Hiragino Sans GB.ttc", true},
    {"C:/Windows/Fonts/msyhbd.ttc", false},
    {"C:/Windows/Fonts/malgunbd.ttf", false},
};
// An index into Faces::list, so it must match the order in which the constructor opens its four
// files. System faces follow from index 4.
constexpr int Wide = 3;  // the face after those of Font: heavy Latin, Greek and Cyrillic

struct Faces {
    FT_Library lib = nullptr;
    FT_Stroker stroker = nullptr;
    hb_buffer_t* buffer = hb_buffer_create();
    std::vector<Face> list;
    bool searched = false;
    std::unordered_map<uint64_t, GlyphMask> masks;
    struct Recent {
        uint64_t key = 0;
        const GlyphMask* mask = nullptr;
    };
    // A slot holds the last key that fell into it. The pointers lead into masks, whose elements
    // stay in place when the map grows, but not when it is cleared.
    std::array<Recent, 1024> recent;  // some of the masks, found several times as fast
    size_t bytes = 0;                 // of all masks

    Faces() {
        FT_Init_FreeType(&lib);
        FT_Stroker_New(lib, &stroker);
        for (const char* name : {"display.ttf", "sans.ttf", "mono.ttf", "wide.ttf"}) {
            const std::string_view file = embeddedFile(name);
            if (open(hb_blob_create(file.data(), unsigned(file.size()), HB_MEMORY_MODE_READONLY, nullptr,
                                    nullptr)))
                continue;
            logLine(std::string("The program lacks its font ") + name);
            std::abort();
        }
    }
    // Takes over the caller's reference to the blob, whether it succeeds or not. FreeType reads
    // the bytes in place and does not copy them; the HarfBuzz face keeps its own reference to the
    // blob, and that keeps them alive for both.
    bool open(hb_blob_t* data) {
        unsigned size;
        const char* bytes = hb_blob_get_data(data, &size);
        Face opened;
        const bool good = size && !FT_New_Memory_Face(lib, reinterpret_cast<const FT_Byte*>(bytes),
                                                      FT_Long(size), 0, &opened.ft);
        if (good) {
            hb_face_t* face = hb_face_create(data, 0);
            opened.hb = hb_font_create(face);
            hb_face_destroy(face);
            list.push_back(opened);
        }
        hb_blob_destroy(data);
        return good;
    }
    // Runs once, even if it finds nothing. Files that are missing or can't be opened are passed
    // over, so the index of a system face differs from machine to machine.
    void search() {
        if (searched) return;
        searched = true;
        for (const SystemFace& face : systemFaces)
            if (hb_blob_t* file = hb_blob_create_from_file_or_fail(face.path); file && open(file))
                list.back().thin = face.thin;
    }
    bool has(size_t face, const uint32_t* letters, size_t count) const {
        hb_codepoint_t glyph;
        for (size_t i = 0; i < count; ++i)
            if (!hb_font_get_nominal_glyph(list[face].hb, letters[i], &glyph)) return false;
        return true;
    }
};
Faces& faces() {
    static auto* all = new Faces;  // never destroyed: static objects may draw text to the end
    return *all;
}

}  // namespace

Metrics metrics(Font font, float size) {
    const FT_Face face = faces().list[size_t(font)].ft;
    // Font units become pixels: with 1000 units per em and a size of 20, an ascender of 1050 gives
    // 21.
    const float em = size / float(face->units_per_EM);
    return {std::round(float(face->ascender) * em), std::round(float(face->height) * em)};
}

int faceFor(Font font, const uint32_t* letters, size_t count) {
    Faces& all = faces();
    const int sans = int(Font::Sans);
    // Display tries the heavy wide face before Sans, the other fonts try Sans before it. Some
    // faces come up twice, which costs a second look but changes no result.
    for (int face : {int(font), font == Font::Display ? Wide : sans, sans, Wide})
        if (all.has(size_t(face), letters, count)) return face;
    all.search();
    for (size_t i = Wide + 1; i < all.list.size(); ++i)
        if (all.has(i, letters, count)) return int(i);
    return -1;
}
int lastResort(Font font) { return font == Font::Mono ? int(font) : int(Font::Sans); }

void shapeRun(std::string_view text, size_t from, size_t to, int face, int level, float size,
              std::vector<Shaped>& out) {
    if (from == to) return;
    Faces& all = faces();
    hb_font_t* font = all.list[size_t(face)].hb;
    // In 64ths of a pixel, which is why the positions are divided by 64 below.
    hb_font_set_scale(font, int(size * 64), int(size * 64));
    hb_buffer_clear_contents(all.buffer);
    // The whole text goes in, with the run as a part of it: HarfBuzz sees the neighbours that may
    // change a letter's form, and clusters are byte offsets into the whole text, as
    // text[shaped.byte] needs.
    hb_buffer_add_utf8(all.buffer, text.data(), int(text.size()), unsigned(from), int(to - from));
    hb_buffer_guess_segment_properties(all.buffer);
    // Must follow the guess, which sets a direction too; the guessed script and language stay.
    hb_buffer_set_direction(all.buffer, level & 1 ? HB_DIRECTION_RTL : HB_DIRECTION_LTR);
    // No ligatures: a caret must find its place between the letters.
    static const hb_feature_t apart{HB_TAG('l', 'i', 'g', 'a'), 0, 0, unsigned(-1)};
    hb_shape(font, all.buffer, &apart, 1);
    unsigned count;
    const auto* info = hb_buffer_get_glyph_infos(all.buffer, &count);
    const auto* places = hb_buffer_get_glyph_positions(all.buffer, &count);
    for (unsigned step = 0; step < count; ++step) {
        // HarfBuzz returns glyphs from left to right even for right-to-left runs. Walking three of
        // them as 2, 1, 0 restores reading order.
        const unsigned i = level & 1 ? count - 1 - step : step;
        Shaped shaped{info[i].cluster,
                      uint16_t(info[i].codepoint),
                      uint8_t(face),
                      uint8_t(level),
                      float(places[i].x_offset) / 64,
                      float(places[i].y_offset) / 64,
                      float(places[i].x_advance) / 64};
        // Without the cast, bytes from 0x80 up would be negative where char is signed, and pass
        // for control characters.
        if (uint8_t(text[shaped.byte]) < ' ') {  // a tab is a wide blank, the others show nothing
            hb_codepoint_t blank = 0;
            hb_font_get_nominal_glyph(font, ' ', &blank);
            shaped.glyph = uint16_t(blank);
            // The advance is in 64ths, so dividing by 16 makes a tab four blanks wide: 320 units
            // are a blank of 5 pixels and a tab of 20.
            shaped.advance =
                text[shaped.byte] == '\t' ? float(hb_font_get_glyph_h_advance(font, blank)) / 16 : 0;
        }
        out.push_back(shaped);
    }
}

const GlyphMask& glyphMask(int face, uint16_t id, const GlyphLook& look) {
    Faces& all = faces();
    const auto size = FT_F26Dot6(look.size * 64), outline = FT_F26Dot6(look.outline * 64 + 0.5f);
    // Bits from the lowest: 16 for the glyph, 6 for the face, 2 for the quarter, one each for bold
    // and italic, 20 for the size, the rest for the outline. At most 16 faces can be open, so 6
    // bits suffice; quarter must stay within 0 to 3 or it spills into bold.
    const uint64_t key = uint64_t(id) | uint64_t(face) << 16 | uint64_t(look.quarter) << 22 |
                         uint64_t(look.bold) << 24 | uint64_t(look.italic) << 25 | uint64_t(size) << 26 |
                         uint64_t(outline) << 46;
    // The top 10 bits of the product choose one of 1024 slots.
    Faces::Recent& recent = all.recent[(key * 0x9e3779b97f4a7c15u) >> 54];
    if (recent.mask && recent.key == key) return *recent.mask;
    // Past 16 MiB everything goes at once. This comes before the new entry is made, so the mask
    // returned now survives, and recent must be emptied too or its pointers would dangle.
    if (all.bytes > 16 << 20) {
        all.masks.clear();
        all.recent.fill({});
        all.bytes = 0;
    }
    auto [entry, fresh] = all.masks.try_emplace(key);
    GlyphMask& mask = entry->second;
    recent = {key, &mask};
    // Known, but pushed out of its slot by another key. A glyph that could not be drawn also ends
    // here next time, with its empty mask.
    if (!fresh) return mask;
    Face& from = all.list[size_t(face)];
    if (from.size != look.size) FT_Set_Char_Size(from.ft, size, 0, 72, 72);
    from.size = look.size;
    if (FT_Load_Glyph(from.ft, id, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP) ||
        from.ft->glyph->format != FT_GLYPH_FORMAT_OUTLINE)
        return mask;
    FT_Outline* shape = &from.ft->glyph->outline;
    if (look.bold || from.thin) {
        // A 24th of the size, twice that if a thin face is also to be bold: at 24 pixels, 1536 /
        // 24 = 64, one whole pixel. Emboldening grows the shape to the right and up, so half is
        // taken back to keep it centred.
        const FT_Pos more = size / 24 * (look.bold + from.thin);
        FT_Outline_Embolden(shape, more);
        FT_Outline_Translate(shape, -more / 2, -more / 2);
    }
    if (look.italic) {
        // In 16.16 fixed point 0x3400 is about 0.2: a point 10 pixels above the base line moves 2
        // to the right, one on it stays.
        const FT_Matrix lean{0x10000, 0x3400, 0, 0x10000};
        FT_Outline_Transform(shape, &lean);
    }
    // A pixel has 64 units, so a quarter is 16. Done after the slant, as the last shift of the
    // outline.
    FT_Outline_Translate(shape, look.quarter * 16, 0);
    FT_Glyph glyph;
    if (FT_Get_Glyph(from.ft->glyph, &glyph)) return mask;
    if (outline > 0) {  // the whole band: its outer border alone leaves holes in narrow letters
        FT_Stroker_Set(all.stroker, outline, FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND, 0);
        FT_Glyph_Stroke(&glyph, all.stroker, true);
    }
    // On success the bitmap replaces the outline in glyph, on failure the outline stays; either
    // way FT_Done_Glyph below frees what is there.
    if (!FT_Glyph_To_Bitmap(&glyph, FT_RENDER_MODE_NORMAL, nullptr, true)) {
        const auto* drawn = reinterpret_cast<FT_BitmapGlyph>(glyph);
        mask.w = int(drawn->bitmap.width);
        mask.h = int(drawn->bitmap.rows);
        mask.left = drawn->left;
        mask.top = drawn->top;
        mask.px.resize(size_t(mask.w) * size_t(mask.h));
        // Row by row, since FreeType's rows may be longer than the width, while those in px follow
        // each other without gaps.
        for (int y = 0; y < mask.h; ++y)
            std::memcpy(mask.px.data() + y * mask.w, drawn->bitmap.buffer + y * drawn->bitmap.pitch,
                        size_t(mask.w));
        all.bytes += mask.px.size() + 128;
    }
    FT_Done_Glyph(glyph);
    return mask;
}

}  // namespace platform
