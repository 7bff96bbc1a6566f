#include "platform/draw/source.h"
#include "platform/draw/bitmap.h"
#include <algorithm>
#include <bit>
#include <cmath>

namespace platform {

IRect cover(const Rect& r) {
    return {down(r.x + 1e-3f), down(r.y + 1e-3f), -down(1e-3f - r.right()), -down(1e-3f - r.bottom())};
}
IRect nearest(const Rect& r) {
    return {down(r.x + 0.5f), down(r.y + 0.5f), down(r.right() + 0.5f), down(r.bottom() + 0.5f)};
}

// ---- placing -----------------------------------------------------------------------------------

static bool is(float v, float to) { return std::abs(v - to) < 1e-4f; }

// For all that is not simply copied: how its w by h pixels lie on the target.
static void lay(Source& s, const Matrix& m, bool soft) {
    const Matrix i = m.inverse();
    const float steepest = std::max({std::abs(i.a), std::abs(i.b), std::abs(i.c), std::abs(i.d)}),
                size = std::abs(m.a * m.d - m.b * m.c);
    if (!(size > 0 && size < 1e9f && steepest < 16000)) return;  // too thin to be seen
    s.soft = soft;
    Rect r = m * Rect{0, 0, float(s.w), float(s.h)};
    if (soft) r = {r.x - 0.5f, r.y - 0.5f, r.w + 1, r.h + 1};
    s.box = soft ? cover(r) : nearest(r);
    s.x0 = s.box.x0;
    s.y0 = s.box.y0;
    const double half = s.way == Source::Nearest ? 0 : 0.5;
    s.u0 = std::llround((double(i.a) * (s.x0 + 0.5) + double(i.c) * (s.y0 + 0.5) + i.tx - half) * 65536);
    s.v0 = std::llround((double(i.b) * (s.x0 + 0.5) + double(i.d) * (s.y0 + 0.5) + i.ty - half) * 65536);
    s.du = int32_t(std::lround(i.a * 65536.0));
    s.dv = int32_t(std::lround(i.b * 65536.0));
    s.duy = i.c * 65536.0;
    s.dvy = i.d * 65536.0;
    s.eu = 1 / std::hypot(i.a, i.c);
    s.ev = 1 / std::hypot(i.b, i.d);
    s.hash = mix(mix(mix(s.hash, s.x0, s.y0), uint64_t(s.u0)), uint64_t(s.v0));
    s.hash = mix(mix(s.hash, s.du, s.dv), uint64_t(s.way) << 1 | soft);
    s.hash = mix(mix(s.hash, std::bit_cast<uint64_t>(s.duy)), std::bit_cast<uint64_t>(s.dvy));
}

Source place(const Bitmap& b, IRect area, const Matrix& at, bool smooth, bool snap) {
    Source s;
    s.px = b.pixels() + ptrdiff_t(area.y0) * b.stride() + area.x0;
    s.stride = b.stride();
    s.w = area.w();
    s.h = area.h();
    const bool whole = s.w == b.width() && s.h == b.height();
    s.trim = whole ? b.trim() : nullptr;
    s.hash = scatter(b.content());
    if (!whole) s.hash = mix(s.hash, area.x0, area.y0);

    const bool upright = is(at.b, 0) && is(at.c, 0), sideways = is(at.a, 0) && is(at.d, 0);
    const bool sameSize = upright ? is(std::abs(at.a), 1) && is(std::abs(at.d), 1)
                                  : sideways && is(std::abs(at.b), 1) && is(std::abs(at.c), 1);
    Matrix m = at;
    if (sameSize && (snap || !smooth)) {  // pixel on pixel, also when mirrored
        m.tx = float(down(m.tx + 0.5f));
        m.ty = float(down(m.ty + 0.5f));
    }
    if (upright && sameSize && m.a > 0 && m.d > 0) {
        const int ix = down(m.tx), iy = down(m.ty);
        const int fx = int((m.tx - float(ix)) * 256 + 0.5f), fy = int((m.ty - float(iy)) * 256 + 0.5f);
        if ((fx & 255) == 0 && (fy & 255) == 0) {
            s.x0 = ix + (fx >> 8);
            s.y0 = iy + (fy >> 8);
            s.box = {s.x0, s.y0, s.x0 + s.w, s.y0 + s.h};
            s.hash = mix(s.hash, s.x0, s.y0);
            return s;
        }
        s.way = Source::Shift;  // reads from x - 1 and x
        s.x0 = ix;
        s.y0 = iy;
        s.du = 256 - fx;
        s.dv = 256 - fy;
        s.box = {ix, iy, ix + s.w + 1, iy + s.h + 1};
        s.hash = mix(mix(s.hash, ix, iy), s.du, s.dv);
        return s;
    }
    s.way = smooth ? Source::Sample : Source::Nearest;
    lay(s, m, !(upright || sideways) || (smooth && !snap));
    return s;
}

Source place(Rect r, Color c, const Matrix& m) {  // as a picture of about as many pixels, all alike
    Source s;
    s.way = Source::Plain;
    s.color = premul(c);
    s.w = std::max(1, int(r.w * std::hypot(m.a, m.b) + 0.5f));
    s.h = std::max(1, int(r.h * std::hypot(m.c, m.d) + 0.5f));
    s.hash = mix(scatter(s.color), s.w, s.h);
    lay(s, m * Matrix{r.w / float(s.w), 0, 0, r.h / float(s.h), r.x, r.y}, true);
    return s;
}

// ---- reading -----------------------------------------------------------------------------------

// Narrows k to where lo <= base + step k < hi, exactly.
static void narrow(Span& k, int64_t base, int32_t step, int64_t lo, int64_t hi) {
    if (step == 0) {
        if (base < lo || base >= hi) k.x1 = k.x0;
        return;
    }
    const double inv = 1.0 / step;
    auto first = [&](int64_t edge) {  // smallest k from which base + step k is past the edge
        const double q = double(edge - base) * inv;
        if (q < -1e6 || q > 1e6) return q < 0 ? -1000000 : 1000000;
        int64_t n = int64_t(std::ceil(q));
        auto past = [&](int64_t n) { return step > 0 ? base + step * n >= edge : base + step * n < edge; };
        while (!past(n)) ++n;
        while (past(n - 1)) --n;
        return int(n);
    };
    k.x0 = std::max(k.x0, first(step > 0 ? lo : hi));
    k.x1 = std::min(k.x1, first(step > 0 ? hi : lo));
}

// Between four pixels; beyond the edge the last one goes on.
static uint32_t tap(const Source& s, int64_t u, int64_t v) {
    u = std::clamp<int64_t>(u, 0, int64_t(s.w - 1) << 16);
    v = std::clamp<int64_t>(v, 0, int64_t(s.h - 1) << 16);
    const int x = int(u >> 16), y = int(v >> 16), x1 = std::min(x + 1, s.w - 1),
              y1 = std::min(y + 1, s.h - 1);
    const uint32_t fx = uint32_t(u >> 8 & 255), fy = uint32_t(v >> 8 & 255);
    const uint32_t *r0 = s.px + ptrdiff_t(y) * s.stride, *r1 = s.px + ptrdiff_t(y1) * s.stride;
    uint32_t out = 0;
    for (int sh = 0; sh < 32; sh += 8) {
        const uint32_t a = (r0[x] >> sh & 255) * (256 - fx) + (r0[x1] >> sh & 255) * fx,
                       b = (r1[x] >> sh & 255) * (256 - fx) + (r1[x1] >> sh & 255) * fx;
        out |= (a * (256 - fy) + b * fy + 32768) >> 16 << sh;
    }
    return out;
}
static uint32_t scaled(uint32_t p, uint32_t a256) {
    return ((p & 0xff00ff) * a256 >> 8 & 0xff00ff) | ((p >> 8 & 0xff00ff) * a256 & 0xff00ff00);
}
// How much of a pixel of the target lies between two opposite edges.
static float between(int64_t u, int size, float e) {
    const float at = float(u) * (1 / 65536.f) + 0.5f;
    return std::clamp(at * e + 0.5f, 0.f, 1.f) + std::clamp((float(size) - at) * e + 0.5f, 0.f, 1.f) - 1;
}

// Moved by less than a pixel: constant weights.
static void shifted(const Source& s, int y, Span sp, uint32_t* buf, Span& in) {
    const int sy = y - s.y0 - 1;  // between this row and the next
    in = {std::max(sp.x0, s.x0 + 1), std::min(sp.x1, s.x0 + s.w)};
    if (sy < 0 || sy + 1 >= s.h || in.empty()) in = {sp.x1, sp.x1};
    auto edge = [&](int a, int b) {  // beyond the picture all is clear
        auto at = [&](int x, int y) {
            return x < 0 || y < 0 || x >= s.w || y >= s.h ? 0 : s.px[ptrdiff_t(y) * s.stride + x];
        };
        for (int x = a; x < b; ++x) {
            const int sx = x - s.x0 - 1;
            const uint32_t r0[2] = {at(sx, sy), at(sx + 1, sy)}, r1[2] = {at(sx, sy + 1), at(sx + 1, sy + 1)};
            px->shift(buf + (x - sp.x0), 1, r0, r1, s.du, s.dv);
        }
    };
    edge(sp.x0, in.x0);
    if (!in.empty()) {
        const uint32_t* p = s.px + ptrdiff_t(sy) * s.stride + (in.x0 - s.x0 - 1);
        px->shift(buf + (in.x0 - sp.x0), in.x1 - in.x0, p, p + s.stride, s.du, s.dv);
    }
    edge(in.x1, sp.x1);
}

// Scaled, turned, leaning. In the middle every pixel asked for is there; towards the edges each is looked at.
static void sampled(const Source& s, int y, Span& sp, uint32_t* buf, Span& middle) {
    const bool smooth = s.way != Source::Nearest, soft = s.soft;
    const int64_t u = s.u0 + std::llround(s.duy * (y - s.y0)), v = s.v0 + std::llround(s.dvy * (y - s.y0));
    const int64_t right = int64_t(s.w) << 16, bottom = int64_t(s.h) << 16;
    // Half a pixel of the picture, and half a pixel of the target over which a soft edge fades.
    const int64_t half = smooth ? 32768 : 0, fadeU = smooth ? int64_t(32768 / s.eu) : 0,
                  fadeV = smooth ? int64_t(32768 / s.ev) : 0;
    Span k{sp.x0 - s.x0, sp.x1 - s.x0};
    if (soft) {
        narrow(k, u, s.du, -half - fadeU, right - half + fadeU);
        if (!k.empty()) narrow(k, v, s.dv, -half - fadeV, bottom - half + fadeV);
    }
    if (s.trim && smooth && !k.empty()) {  // pixels at the very edge go on beyond it
        constexpr int64_t far = int64_t(1) << 40;
        IRect t = s.trim->box;
        if (s.dv == 0) {  // an upright picture: only what its two rows have there
            const int row = int(std::clamp<int64_t>(v >> 16, 0, s.h - 1));
            const Run &a = s.trim->rows[size_t(row)], &b = s.trim->rows[size_t(std::min(row + 1, s.h - 1))];
            const IRect both = IRect{a.x0, 0, a.x1, 1} | IRect{b.x0, 0, b.x1, 1};
            t.x0 = both.x0;
            t.x1 = both.x1;
        }
        if (t.x0 >= t.x1) k.x1 = k.x0;
        narrow(k, u, s.du, t.x0 ? int64_t(t.x0 - 1) << 16 : -far, t.x1 < s.w ? int64_t(t.x1) << 16 : far);
        if (!k.empty())
            narrow(k, v, s.dv, t.y0 ? int64_t(t.y0 - 1) << 16 : -far, t.y1 < s.h ? int64_t(t.y1) << 16 : far);
    }
    if (k.empty()) {
        sp.x1 = sp.x0;
        return;
    }
    sp = {k.x0 + s.x0, k.x1 + s.x0};

    const int64_t last = s.way == Source::Sample ? 65536 : 0;  // it also reads the next one
    Span in = k;
    if (soft || s.du)
        narrow(in, u, s.du, soft ? std::max<int64_t>(fadeU - half, 0) : 0,
               std::min(right - last, soft ? right - half - fadeU : right));
    if (!in.empty() && (soft || s.dv))
        narrow(in, v, s.dv, soft ? std::max<int64_t>(fadeV - half, 0) : 0,
               std::min(bottom - last, soft ? bottom - half - fadeV : bottom));
    const bool none = in.empty();
    if (none) in = {k.x1, k.x1};
    middle = soft ? Span{in.x0 + s.x0, in.x1 + s.x0} : sp;

    auto look = [&](int64_t u, int64_t v) {
        if (s.way == Source::Plain) return s.color;
        if (smooth) return tap(s, u, v);
        return s.px[std::clamp<int64_t>(v >> 16, 0, s.h - 1) * s.stride +
                    std::clamp<int64_t>(u >> 16, 0, s.w - 1)];
    };
    auto edge = [&](int a, int b) {
        if (a >= b) return;
        if (!soft && (!none || (s.du ? s.w : s.h) == 1)) {  // the same pixel goes on to the end
            std::fill_n(buf + (a - k.x0), b - a, look(u + int64_t(s.du) * a, v + int64_t(s.dv) * a));
            return;
        }
        for (int i = a; i < b; ++i) {
            const int64_t iu = u + int64_t(s.du) * i, iv = v + int64_t(s.dv) * i;
            uint32_t p = look(iu, iv);
            if (soft && smooth) {
                const float part =
                    std::max(0.f, between(iu, s.w, s.eu)) * std::max(0.f, between(iv, s.h, s.ev));
                p = scaled(p, uint32_t(part * 256 + 0.5f));
            }
            buf[i - k.x0] = p;
        }
    };
    edge(k.x0, in.x0);
    edge(in.x1, k.x1);
    if (none) return;

    uint32_t* out = buf + (in.x0 - k.x0);
    const int n = in.x1 - in.x0;
    if (s.way == Source::Plain) {
        std::fill_n(out, n, s.color);
        return;
    }
    // Along the row of an upright picture v stands still, and may lie beyond the last row; u when on its
    // side.
    int64_t su = soft || s.du ? u : std::clamp<int64_t>(u, 0, smooth ? right - 65536 : right - 1),
            sv = soft || s.dv ? v : std::clamp<int64_t>(v, 0, smooth ? bottom - 65536 : bottom - 1);
    if (!smooth) {
        for (int i = in.x0; i < in.x1; ++i)
            out[i - in.x0] =
                s.px[((sv + int64_t(s.dv) * i) >> 16) * s.stride + ((su + int64_t(s.du) * i) >> 16)];
        return;
    }
    const bool lastRow = !soft && !s.dv && sv == bottom - 65536;  // has none below it
    if (lastRow) sv = 0;
    px->sample(out, n, lastRow ? s.px + ptrdiff_t(s.h - 1) * s.stride : s.px, lastRow ? 0 : s.stride,
               int32_t(su + int64_t(s.du) * in.x0), int32_t(sv + int64_t(s.dv) * in.x0), s.du, s.dv);
}

const uint32_t* Source::fetch(int y, Span& sp, uint32_t* buf, Span* solid) const {
    sp.x0 = std::max(sp.x0, box.x0);
    sp.x1 = std::min(sp.x1, box.x1);
    if (y < box.y0 || y >= box.y1) sp.x1 = sp.x0;
    if (sp.empty()) return buf;
    if (way == Blit) {
        if (trim) {
            const Run& r = trim->rows[size_t(y - y0)];
            sp.x0 = std::max(sp.x0, x0 + r.x0);
            sp.x1 = std::min(sp.x1, x0 + r.x1);
        }
        if (solid) *solid = sp;
        return px + ptrdiff_t(y - y0) * stride + (sp.x0 - x0);
    }
    Span middle{0, 0};
    if (way == Shift)
        shifted(*this, y, sp, buf, middle);
    else
        sampled(*this, y, sp, buf, middle);
    if (solid) *solid = middle;
    return buf;
}

}  // namespace platform
