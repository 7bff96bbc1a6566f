// The faces behind the text: the program's own, and for letters that they lack whatever the system has.
#pragma once
#include <cstdint>
#include <string_view>
#include <vector>
#include "platform/text/text.h"

namespace platform {

struct Shaped {  // one letter, or several that melted into one
    uint32_t glyph, byte;
    uint8_t face;
    float x, advance;  // from its own pen position
};
struct GlyphMask {
    std::vector<uint8_t> px;
    int w = 0, h = 0, left = 0, top = 0;
};
struct Metrics {
    float ascent, height;
};

Metrics metrics(Font font, float size);
// Shapes text[from, to), appending what is to be drawn from left to right.
void shape(std::string_view text, size_t from, size_t to, Font font, float size, std::vector<Shaped>& out);
// Its coverage at a quarter-pixel place; with an outline the whole band around it.
const GlyphMask& glyphMask(uint8_t face, uint32_t glyph, float size, int quarter, float outline);

}  // namespace platform
