/*
 * Works out how a picture or a plain rectangle lies on the target, and later reads it row by row.
 * Placing a picture chooses between using its rows as they are, blending neighbours with constant
 * weights, and stepping through it in fixed point, where 65536 is one pixel. The result goes into
 * a Source, with a hash of what was placed and where. fetch() then cuts the wanted span to what
 * the source covers and delivers its pixels. Reading does not change the source, and each row is
 * computed from its own y, so rows can be read in any order.
 */
#include "platform/draw/source.h"
#include "platform/draw/bitmap.h"
#include <algorithm>
#include <bit>
#include <cmath>

namespace platform {

// The smallest whole box around the rectangle, where an overlap of up to a thousandth of a pixel
// is ignored: 2 to 5.0005 gives 2 to 5, not 6. Negating before and after turns rounding down into
// rounding up.
IRect cover(const Rect& r) {
    return {down(r.x + 1e-3f), down(r.y + 1e-3f), -down(1e-3f - r.right()), -down(1e-3f - r.bottom())};
}
IRect nearest(const Rect& r) {
    return {down(r.x + 0.5f), down(r.y + 0.5f), down(r.right() + 0.5f), down(r.bottom() + 0.5f)};
}

// ---- placing -----------------------------------------------------------------------------------

static bool is(float v, float to) { return std::abs(v - to) < 1e-4f; }

// For all that is not simply copied: how its w by h pixels lie on the target.
static void lay(Source& source, const Matrix& matrix, bool soft) {
    const Matrix back = matrix.inverse();
    const float steepest = std::max({std::abs(back.a), std::abs(back.b), std::abs(back.c), std::abs(back.d)});
    const float size = std::abs(matrix.a * matrix.d - matrix.b * matrix.c);
    // Steps are stored in 32 bits, 16 of them for the fraction: 16000 * 65536 is about 1.05
    // billion, still below 2^31.
    if (!(size > 0 && size < 1e9f && steepest < 16000)) return;  // too thin to be seen
    source.soft = soft;
    Rect bounds = matrix * Rect{0, 0, float(source.w), float(source.h)};
    if (soft) bounds = {bounds.x - 0.5f, bounds.y - 0.5f, bounds.w + 1, bounds.h + 1};
    source.box = soft ? cover(bounds) : nearest(bounds);
    source.x0 = source.box.x0;
    source.y0 = source.box.y0;
    // Positions are taken at the centre of a target pixel. Smooth reading counts from the centres
    // of the picture's pixels, hence the half: unscaled, 0.5 - 0.5 = 0 is exactly pixel 0, with
    // nothing of its neighbour. Nearest just needs the pixel that the point falls into.
    const double half = source.way == Source::Nearest ? 0 : 0.5;
    source.u0 = std::llround(
        (double(back.a) * (source.x0 + 0.5) + double(back.c) * (source.y0 + 0.5) + back.tx - half) * 65536);
    source.v0 = std::llround(
        (double(back.b) * (source.x0 + 0.5) + double(back.d) * (source.y0 + 0.5) + back.ty - half) * 65536);
    source.du = int32_t(std::lround(back.a * 65536.0));
    source.dv = int32_t(std::lround(back.b * 65536.0));
    // Kept as doubles, since sampled() multiplies them by the row's number: the error of a rounded
    // step would grow down a tall picture.
    source.duy = back.c * 65536.0;
    source.dvy = back.d * 65536.0;
    source.eu = 1 / std::hypot(back.a, back.c);
    source.ev = 1 / std::hypot(back.b, back.d);
    source.hash = mix(mix(mix(source.hash, source.x0, source.y0), uint64_t(source.u0)), uint64_t(source.v0));
    source.hash = mix(mix(source.hash, source.du, source.dv), uint64_t(source.way) << 1 | soft);
    source.hash =
        mix(mix(source.hash, std::bit_cast<uint64_t>(source.duy)), std::bit_cast<uint64_t>(source.dvy));
}

// The area must lie within the bitmap, as it is not cut to it here. The source holds only a
// pointer to the pixels, so the bitmap has to live until the last fetch().
Source place(const Bitmap& bitmap, IRect area, const Matrix& at, bool smooth, bool snap) {
    Source source;
    source.px = bitmap.pixels() + ptrdiff_t(area.y0) * bitmap.stride() + area.x0;
    source.stride = bitmap.stride();
    source.w = area.w();
    source.h = area.h();
    const bool whole = source.w == bitmap.width() && source.h == bitmap.height();
    source.trim = whole ? bitmap.trim() : nullptr;
    source.hash = scatter(bitmap.content());
    if (!whole) source.hash = mix(source.hash, area.x0, area.y0);

    const bool upright = is(at.b, 0) && is(at.c, 0), sideways = is(at.a, 0) && is(at.d, 0);
    const bool sameSize = upright ? is(std::abs(at.a), 1) && is(std::abs(at.d), 1)
                                  : sideways && is(std::abs(at.b), 1) && is(std::abs(at.c), 1);
    Matrix matrix = at;
    if (sameSize && (snap || !smooth)) {  // pixel on pixel, also when mirrored
        matrix.tx = float(down(matrix.tx + 0.5f));
        matrix.ty = float(down(matrix.ty + 0.5f));
    }
    if (upright && sameSize && matrix.a > 0 && matrix.d > 0) {
        const int ix = down(matrix.tx), iy = down(matrix.ty);
        // The fraction in 256ths can round up to a full 256: 7.999 gives ix 7 and fx 256, which
        // passes as whole, and fx >> 8 carries the one, making x0 8.
        const int fx = int((matrix.tx - float(ix)) * 256 + 0.5f),
                  fy = int((matrix.ty - float(iy)) * 256 + 0.5f);
        if ((fx & 255) == 0 && (fy & 255) == 0) {
            source.x0 = ix + (fx >> 8);
            source.y0 = iy + (fy >> 8);
            source.box = {source.x0, source.y0, source.x0 + source.w, source.y0 + source.h};
            source.hash = mix(source.hash, source.x0, source.y0);
            return source;
        }
        source.way = Source::Shift;  // reads from x - 1 and x
        source.x0 = ix;
        source.y0 = iy;
        // Here du and dv are weights, not steps. At 3.25 fx is 64 and du 192: pixel 3 of the
        // target takes 192/256 of the picture's first column, and the other 64/256 go to pixel 4,
        // which is why the box is one larger each way.
        source.du = 256 - fx;
        source.dv = 256 - fy;
        source.box = {ix, iy, ix + source.w + 1, iy + source.h + 1};
        source.hash = mix(mix(source.hash, ix, iy), source.du, source.dv);
        return source;
    }
    source.way = smooth ? Source::Sample : Source::Nearest;
    lay(source, matrix, !(upright || sideways) || (smooth && !snap));
    return source;
}

// As a picture of about as many pixels, all alike.
Source place(Rect rect, Color color, const Matrix& matrix) {
    Source source;
    source.way = Source::Plain;
    source.color = premul(color);
    // At least one, as the matrix below divides by it. A width of 10 at scale 2 makes 20 pixels of
    // half a unit, each about one pixel of the target.
    source.w = std::max(1, int(rect.w * std::hypot(matrix.a, matrix.b) + 0.5f));
    source.h = std::max(1, int(rect.h * std::hypot(matrix.c, matrix.d) + 0.5f));
    source.hash = mix(scatter(source.color), source.w, source.h);
    lay(source, matrix * Matrix{rect.w / float(source.w), 0, 0, rect.h / float(source.h), rect.x, rect.y},
        true);
    return source;
}

// ---- reading -----------------------------------------------------------------------------------

// Narrows the span to the numbers k with low <= base + step k < high, exactly.
static void narrow(Span& span, int64_t base, int32_t step, int64_t low, int64_t high) {
    if (step == 0) {
        if (base < low || base >= high) span.x1 = span.x0;
        return;
    }
    const double inverse = 1.0 / step;
    auto first = [&](int64_t edge) {  // smallest k from which base + step k is past the edge
        // The floating-point quotient is only a guess, put right by the loops below in whole
        // numbers. Edges very far away are cut to a million, which keeps the conversion to int in
        // range; spans must stay within that.
        const double about = double(edge - base) * inverse;
        if (about < -1e6 || about > 1e6) return about < 0 ? -1000000 : 1000000;
        int64_t n = int64_t(std::ceil(about));
        auto past = [&](int64_t n) { return step > 0 ? base + step * n >= edge : base + step * n < edge; };
        while (!past(n)) ++n;
        while (past(n - 1)) --n;
        return int(n);
    };
    // With a negative step the values fall, so the high edge is met first: base 10, step -3 and
    // the range 0 to 8 give 7, 4, 1 for k = 1 to 3, and x1 becomes 4.
    span.x0 = std::max(span.x0, first(step > 0 ? low : high));
    span.x1 = std::min(span.x1, first(step > 0 ? high : low));
}

// Between four pixels; beyond the edge the last one goes on.
static uint32_t tap(const Source& source, int64_t u, int64_t v) {
    u = std::clamp<int64_t>(u, 0, int64_t(source.w - 1) << 16);
    v = std::clamp<int64_t>(v, 0, int64_t(source.h - 1) << 16);
    const int x = int(u >> 16), x1 = std::min(x + 1, source.w - 1);
    const int y = int(v >> 16), y1 = std::min(y + 1, source.h - 1);
    // Eight bits of the fraction serve as weights. Those of the four pixels add up to 65536, so
    // 32768 rounds to nearest: 0 and 200 with fx 64 and fy 0 give 12800 * 256, which becomes 50.
    const uint32_t fx = uint32_t(u >> 8 & 255), fy = uint32_t(v >> 8 & 255);
    const uint32_t *r0 = source.px + ptrdiff_t(y) * source.stride,
                   *r1 = source.px + ptrdiff_t(y1) * source.stride;
    uint32_t out = 0;
    for (int shift = 0; shift < 32; shift += 8) {
        const uint32_t a = (r0[x] >> shift & 255) * (256 - fx) + (r0[x1] >> shift & 255) * fx,
                       b = (r1[x] >> shift & 255) * (256 - fx) + (r1[x1] >> shift & 255) * fx;
        out |= (a * (256 - fy) + b * fy + 32768) >> 16 << shift;
    }
    return out;
}
static uint32_t scaled(uint32_t p, uint32_t a256) {
    // Two channels at a time. a256 goes up to 256, not 255, so that full cover leaves the pixel as
    // it is.
    return ((p & 0xff00ff) * a256 >> 8 & 0xff00ff) | ((p >> 8 & 0xff00ff) * a256 & 0xff00ff00);
}
// How much of a pixel of the target lies between two opposite edges.
static float between(int64_t u, int size, float e) {
    const float at = float(u) * (1 / 65536.f) + 0.5f;
    // The cover at one edge plus that at the other, less one, also holds for strips thinner than a
    // pixel: one 0.4 wide, seen from its middle, gives 0.7 + 0.7 - 1 = 0.4.
    return std::clamp(at * e + 0.5f, 0.f, 1.f) + std::clamp((float(size) - at) * e + 0.5f, 0.f, 1.f) - 1;
}

// Moved by less than a pixel: constant weights.
static void shifted(const Source& source, int y, Span span, uint32_t* buffer, Span& middle) {
    const int row = y - source.y0 - 1;  // between this row and the next
    // Columns whose two neighbours both exist; the next line asks the same of the rows. If there
    // are none, middle moves to the end of the span, so the first edge() call draws it all and the
    // second nothing.
    middle = {std::max(span.x0, source.x0 + 1), std::min(span.x1, source.x0 + source.w)};
    if (row < 0 || row + 1 >= source.h || middle.empty()) middle = {span.x1, span.x1};
    auto edge = [&](int a, int b) {  // beyond the picture all is clear
        auto at = [&](int x, int y) {
            return x < 0 || y < 0 || x >= source.w || y >= source.h
                       ? 0
                       : source.px[ptrdiff_t(y) * source.stride + x];
        };
        for (int x = a; x < b; ++x) {
            const int column = x - source.x0 - 1;
            const uint32_t r0[2] = {at(column, row), at(column + 1, row)},
                           r1[2] = {at(column, row + 1), at(column + 1, row + 1)};
            px->shift(buffer + (x - span.x0), 1, r0, r1, source.du, source.dv);
        }
    };
    edge(span.x0, middle.x0);
    if (!middle.empty()) {
        const uint32_t* p = source.px + ptrdiff_t(row) * source.stride + (middle.x0 - source.x0 - 1);
        px->shift(buffer + (middle.x0 - span.x0), middle.x1 - middle.x0, p, p + source.stride, source.du,
                  source.dv);
    }
    edge(middle.x1, span.x1);
}

// Leaves out the columns in which the picture is clear. The pixels at its very edge go on beyond it.
static void skipClear(const Source& source, int64_t u, int64_t v, Span& columns) {
    constexpr int64_t far = int64_t(1) << 40;
    IRect trim = source.trim->box;
    if (source.dv == 0) {  // an upright picture: only what its two rows have there
        const int row = int(std::clamp<int64_t>(v >> 16, 0, source.h - 1));
        const Run &a = source.trim->rows[size_t(row)],
                  &b = source.trim->rows[size_t(std::min(row + 1, source.h - 1))];
        const IRect both = IRect{a.x0, 0, a.x1, 1} | IRect{b.x0, 0, b.x1, 1};
        trim.x0 = both.x0;
        trim.x1 = both.x1;
    }
    if (trim.x0 >= trim.x1) columns.x1 = columns.x0;
    // Reading at u takes pixel u >> 16 and the next one, so a picture that is clear before column
    // 5 can show from u = 4 on. If its first or last column is not clear there is no limit on that
    // side, as tap() repeats that column outwards.
    const auto from = [](int first) { return first ? int64_t(first - 1) << 16 : -far; };
    const auto to = [](int end, int size) { return end < size ? int64_t(end) << 16 : far; };
    narrow(columns, u, source.du, from(trim.x0), to(trim.x1, source.w));
    if (!columns.empty()) narrow(columns, v, source.dv, from(trim.y0), to(trim.y1, source.h));
}

// Reads columns for which every pixel that is needed lies in the picture.
static void readInside(const Source& source, int64_t u, int64_t v, Span columns, uint32_t* out) {
    const int count = columns.x1 - columns.x0;
    if (source.way == Source::Plain) {
        std::fill_n(out, count, source.color);
        return;
    }
    const bool smooth = source.way != Source::Nearest;
    const int64_t lastOne = smooth ? 65536 : 1;
    const int64_t right = (int64_t(source.w) << 16) - lastOne, bottom = (int64_t(source.h) << 16) - lastOne;
    // Along the row of an upright picture v stands still, and may lie beyond the last row; on its side, u.
    if (!source.soft && !source.du) u = std::clamp<int64_t>(u, 0, right);
    if (!source.soft && !source.dv) v = std::clamp<int64_t>(v, 0, bottom);
    u += int64_t(source.du) * columns.x0;
    v += int64_t(source.dv) * columns.x0;
    const uint32_t* pixels = source.px;
    int stride = source.stride;
    if (!smooth) {
        for (int i = 0; i < count; ++i) {
            const uint32_t* row = pixels + ((v + int64_t(source.dv) * i) >> 16) * stride;
            out[i] = row[(u + int64_t(source.du) * i) >> 16];
        }
        return;
    }
    // The next row would have no weight here, but must not be read either. A stride of 0 makes
    // both rows the last one.
    if (!source.soft && !source.dv && v == bottom) {  // the last row has none below it
        pixels += ptrdiff_t(source.h - 1) * stride;
        stride = 0;
        v = 0;
    }
    px->sample(out, count, pixels, stride, int32_t(u), int32_t(v), source.du, source.dv);
}

// Scaled, turned, leaning. In the middle all pixels that are read lie in the picture; towards the edges each
// one is checked.
static void sampled(const Source& source, int y, Span& span, uint32_t* buffer, Span& middle) {
    const bool smooth = source.way != Source::Nearest, soft = source.soft;
    const int64_t u = source.u0 + std::llround(source.duy * (y - source.y0));
    const int64_t v = source.v0 + std::llround(source.dvy * (y - source.y0));
    const int64_t right = int64_t(source.w) << 16, bottom = int64_t(source.h) << 16;
    // Half a pixel of the picture, and half a pixel of the target over which a soft edge fades.
    const int64_t half = smooth ? 32768 : 0;
    const int64_t fadeU = smooth ? int64_t(32768 / source.eu) : 0;
    const int64_t fadeV = smooth ? int64_t(32768 / source.ev) : 0;
    Span columns{span.x0 - source.x0, span.x1 - source.x0};
    if (soft) {
        narrow(columns, u, source.du, -half - fadeU, right - half + fadeU);
        if (!columns.empty()) narrow(columns, v, source.dv, -half - fadeV, bottom - half + fadeV);
    }
    if (source.trim && smooth && !columns.empty()) skipClear(source, u, v, columns);
    if (columns.empty()) {
        span.x1 = span.x0;
        return;
    }
    span = {columns.x0 + source.x0, columns.x1 + source.x0};

    const int64_t last = source.way == Source::Sample ? 65536 : 0;  // also reads the next pixel
    // Bounds for columns that are fully covered and read only pixels that exist. At double size
    // fade is 16384, less than half, so the start is 0; at half size it is 65536, and the start
    // 32768.
    const auto begin = [&](int64_t fade) { return soft ? std::max<int64_t>(fade - half, 0) : 0; };
    const auto end = [&](int64_t size, int64_t fade) {
        return std::min(size - last, soft ? size - half - fade : size);
    };
    Span inside = columns;
    if (soft || source.du) narrow(inside, u, source.du, begin(fadeU), end(right, fadeU));
    if (!inside.empty() && (soft || source.dv))
        narrow(inside, v, source.dv, begin(fadeV), end(bottom, fadeV));
    const bool none = inside.empty();
    if (none) inside = {columns.x1, columns.x1};
    // Solid columns are those that no edge fades; their pixels may still be transparent. With hard
    // edges that is the whole span.
    middle = soft ? Span{inside.x0 + source.x0, inside.x1 + source.x0} : span;

    auto look = [&](int64_t u, int64_t v) {
        if (source.way == Source::Plain) return source.color;
        if (smooth) return tap(source, u, v);
        return source.px[std::clamp<int64_t>(v >> 16, 0, source.h - 1) * source.stride +
                         std::clamp<int64_t>(u >> 16, 0, source.w - 1)];
    };
    auto edge = [&](int a, int b) {
        if (a >= b) return;
        const bool one = (source.du ? source.w : source.h) == 1;
        // Beside the inner part of a hard-edged row clamping ends on one and the same pixel, so it
        // is read once. Without an inner part the columns may fall on different pixels, and each
        // is looked up, unless the picture is only one pixel long in that direction.
        if (!soft && (!none || one)) {  // the same pixel goes on to the end
            std::fill_n(buffer + (a - columns.x0), b - a,
                        look(u + int64_t(source.du) * a, v + int64_t(source.dv) * a));
            return;
        }
        for (int i = a; i < b; ++i) {
            const int64_t iu = u + int64_t(source.du) * i, iv = v + int64_t(source.dv) * i;
            uint32_t p = look(iu, iv);
            if (soft && smooth) {
                const float part = std::max(0.f, between(iu, source.w, source.eu)) *
                                   std::max(0.f, between(iv, source.h, source.ev));
                p = scaled(p, uint32_t(part * 256 + 0.5f));
            }
            buffer[i - columns.x0] = p;
        }
    };
    edge(columns.x0, inside.x0);
    edge(inside.x1, columns.x1);
    if (!none) readInside(source, u, v, inside, buffer + (inside.x0 - columns.x0));
}

// Cuts span to what is there; the result points to the pixel at the new span.x0. That is either
// the picture's own row or buffer, which needs room for the whole span asked for. If span comes
// back empty, solid may not have been set, so test span first.
const uint32_t* Source::fetch(int y, Span& span, uint32_t* buffer, Span* solid) const {
    span.x0 = std::max(span.x0, box.x0);
    span.x1 = std::min(span.x1, box.x1);
    if (y < box.y0 || y >= box.y1) span.x1 = span.x0;
    if (span.empty()) return buffer;
    if (way == Blit) {
        if (trim) {
            const Run& r = trim->rows[size_t(y - y0)];
            span.x0 = std::max(span.x0, x0 + r.x0);
            span.x1 = std::min(span.x1, x0 + r.x1);
        }
        if (solid) *solid = span;
        return px + ptrdiff_t(y - y0) * stride + (span.x0 - x0);
    }
    Span middle{0, 0};
    if (way == Shift)
        shifted(*this, y, span, buffer, middle);
    else
        sampled(*this, y, span, buffer, middle);
    if (solid) *solid = middle;
    return buffer;
}

}  // namespace platform
