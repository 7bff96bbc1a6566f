// A picture or a colour placed on a target, read row by row.
#pragma once
#include <vector>
#include "platform/base/geom.h"
#include "platform/draw/px.h"

namespace platform {

class Bitmap;

struct RowTrim {  // what a picture is made of, so that nothing else is touched
    bool opaque = true;
    IRect box;
    std::vector<Run> rows;
};

struct Span {
    int x0, x1;
    bool empty() const { return x0 >= x1; }
};

struct Source {
    enum Way : uint8_t { Blit, Shift, Sample, Nearest, Plain } way = Blit;
    bool soft = false;   // its edges fade over a pixel of the target; else they are the box's
    uint32_t color = 0;  // Plain
    IRect box;           // what it can touch
    const uint32_t* px = nullptr;
    const RowTrim* trim = nullptr;
    uint64_t hash = 0;  // of all that decides how it looks
    int stride = 0, w = 0, h = 0;
    int x0 = 0, y0 = 0;       // Blit, Shift: target position; others: where u0, v0 count from
    int32_t du = 0, dv = 0;   // a step to the right, 16.16; Shift: weights
    float eu = 0, ev = 0;     // soft: pixels of the target in one of its own, across each pair of edges
    int64_t u0 = 0, v0 = 0;   // its pixel at (x0, y0)
    double duy = 0, dvy = 0;  // a step down

    // Its pixels in row y within span, which it narrows to where it has some. The result points to the one at
    // span.x0: in buffer, or in the picture itself. solid gets the part without soft edges.
    const uint32_t* fetch(int y, Span& span, uint32_t* buffer, Span* solid = nullptr) const;
};

Source place(const Bitmap& bitmap, IRect area, const Matrix& matrix, bool smooth, bool snap);
Source place(Rect rect, Color color, const Matrix& matrix);  // a turned rectangle of one colour

// Hashes: begin with scatter, then mix in one value after the other. Two small numbers must never meet
// unscattered, or a picture that changes by one while it moves by one would seem to be the same.
inline uint64_t scatter(uint64_t v) {
    const unsigned __int128 p = static_cast<unsigned __int128>(v ^ 0x2545f4914f6cdd1du) * 0x9e3779b97f4a7c15u;
    return uint64_t(p) ^ uint64_t(p >> 64);
}
inline uint64_t mix(uint64_t h, uint64_t v) { return scatter(h ^ v); }
inline uint64_t mix(uint64_t h, int a, int b) { return mix(h, uint64_t(uint32_t(a)) << 32 | uint32_t(b)); }

// std::floor as an int: much faster on processors without an instruction for it, and safe for any number.
inline int down(float v) {
    if (!(v > -1e9f && v < 1e9f)) return v > 0 ? 1000000000 : -1000000000;
    const int i = int(v);
    return i - (v < float(i));
}
// The pixels that a rectangle covers at all, and those whose middle it covers.
IRect cover(const Rect& r);
IRect nearest(const Rect& r);

}  // namespace platform
