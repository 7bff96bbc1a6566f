// The faces behind the text: the program's own, and for letters that they lack whatever the system has.
#pragma once
#include <cstdint>
#include <string_view>
#include <vector>
#include "platform/text/text.h"

namespace platform {

struct Metrics {
    float ascent, height;
};
Metrics metrics(Font font, float size);

// The first face that has all these letters, or -1. Faces are counted as they were opened: by Font first.
int faceFor(Font font, const uint32_t* letters, size_t count);
int lastResort(Font font);  // the face whose box is shown for letters that no face has

struct Shaped {  // one drawn form: a letter, a part of one, or several that melted into one
    uint32_t byte;
    uint16_t glyph;
    uint8_t face;
    uint8_t level;  // odd: is read from the right
    float dx, dy;   // from its place on the line
    float advance;  // to the next place
};
// Chooses the forms for text[from, to) and appends them in reading order.
void shape(std::string_view text, size_t from, size_t to, Font font, float size, std::vector<Shaped>& out);
// With one face, and one direction.
void shapeRun(std::string_view text, size_t from, size_t to, int face, int level, float size,
              std::vector<Shaped>& out);

struct GlyphLook {
    float size;
    float outline = 0;  // the band around it instead of the letter itself
    bool bold = false, italic = false;
    int quarter = 0;  // how many quarters of a pixel it stands further right
};
struct GlyphMask {
    std::vector<uint8_t> px;  // coverage
    int w = 0, h = 0;
    int left = 0, top = 0;  // from the place on the base line
};
// Stays whole until the next call.
const GlyphMask& glyphMask(int face, uint16_t glyph, const GlyphLook& look);

}  // namespace platform
