// Row kernels, built once per instruction set (px.cpp) and chosen at start.
#pragma once
#include <cstdint>
#include <vector>
#include "platform/base/geom.h"

namespace platform {

struct Tint {  // a ColorTransform ready for premultiplied pixels, 8.8 fixed
    enum Kind : uint8_t { None, Alpha, Linear, Full } kind = None;
    int mr = 256, mg = 256, mb = 256, ma = 256, r = 0, g = 0, b = 0, a = 0;
    static Tint from(const ColorTransform&);
    bool operator==(const Tint&) const = default;
};

struct Run {  // of a row: it has pixels in x0..x1, and its longest solid part is o0..o1
    int16_t x0 = 0, x1 = 0, o0 = 0, o1 = 0;
};

// In all of these d is the row that is drawn on, s the one that is drawn, m a mask, and n counts pixels; a256
// is an alpha in 0..256.
struct Px {
    const char* name;
    // Whole rows of a picture, over d; only its columns from..to. Both pointers stand at column 0.
    void (*blit)(uint32_t* d, int dStride, const uint32_t* s, int sStride, const Run* runs, int rows,
                 int from, int to);
    void (*over)(uint32_t* d, const uint32_t* s, int n);
    void (*overAlpha)(uint32_t* d, const uint32_t* s, int n, int a256);
    void (*overFill)(uint32_t* d, uint32_t premul, int n);
    void (*blend)(Blend, uint32_t* d, const uint32_t* s, int n);
    void (*tint)(uint32_t* s, int n, const Tint&);
    void (*mask)(uint32_t* s, const uint32_t* m, int n);  // s *= alpha of m
    // d goes towards s, by a256 and by the alpha of m if there is one.
    void (*fade)(uint32_t* d, const uint32_t* s, const uint32_t* m, int n, int a256);
    // Letters are masks, a byte a pixel: how much of it they cover. A colour through such a mask, over d;
    // what two masks cover together; and row gets what lies between two others, by part of 256, where that is
    // more.
    void (*stamp)(uint32_t* d, const uint8_t* m, int n, uint32_t premul);
    void (*join)(uint8_t* to, const uint8_t* m, int n);
    void (*foot)(uint8_t* row, const uint8_t* above, const uint8_t* further, int n, int part);
    // Two-way linear sampling; u, v, du, dv in 16.16; every tap must lie inside.
    void (*sample)(uint32_t* out, int n, const uint32_t* src, int stride, int32_t u, int32_t v, int32_t du,
                   int32_t dv);
    // The same for a plain shift: constant weights in 0..255.
    void (*shift)(uint32_t* out, int n, const uint32_t* row0, const uint32_t* row1, int fx, int fy);
    // One row of a box blur: sum goes on with the row that comes in, and lets go of the one that leaves.
    // The rows next to the box count by outer.
    void (*box)(int32_t* out, int32_t* sum, int n, const int32_t* in, const int32_t* leaves,
                const int32_t* above, const int32_t* below, float inner, float outer);
};

extern const Px* px;                    // the best one for this machine; PLATFORM_CPU=base|v2|v3 overrides
std::vector<const Px*> pixelKernels();  // all that it can run, the best one last

inline uint32_t premul(Color c) {
    uint32_t a = c.argb >> 24, r = (c.argb >> 16 & 255) * a + 127, g = (c.argb >> 8 & 255) * a + 127,
             b = (c.argb & 255) * a + 127;
    return a << 24 | r / 255 << 16 | g / 255 << 8 | b / 255;
}
inline Color straight(uint32_t p) {
    uint32_t a = p >> 24;
    if (a == 0) return 0;
    auto f = [&](uint32_t c) {
        c = (c * 255 + a / 2) / a;
        return c > 255 ? 255u : c;
    };
    return a << 24 | f(p >> 16 & 255) << 16 | f(p >> 8 & 255) << 8 | f(p & 255);
}

}  // namespace platform
