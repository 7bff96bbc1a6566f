#include "platform/draw/render.h"
#include <algorithm>
#include <cmath>
#include <cstring>

namespace platform {

// Running sums, two passes of one box; even widths lean left once and right once.
template <int C>
static void boxRow(const uint8_t* s, uint8_t* d, int n, int k, int left) {
    uint32_t sum[C] = {}, inv = uint32_t(65536.0 / k + 0.5);
    auto at = [&](int i, int c) { return i < 0 || i >= n ? 0u : s[i * C + c]; };
    for (int i = -left; i < k - left; ++i)
        for (int c = 0; c < C; ++c) sum[c] += at(i, c);
    int a = std::clamp(left, 0, n), b = std::clamp(n - (k - left), a, n);
    auto step = [&](int i, auto get) {
        for (int c = 0; c < C; ++c) {
            uint32_t v = sum[c] * inv + 32768 >> 16;
            d[i * C + c] = uint8_t(v > 255 ? 255 : v);
            sum[c] += get(i + k - left, c) - get(i - left, c);
        }
    };
    for (int i = 0; i < a; ++i) step(i, at);
    for (int i = a; i < b; ++i) step(i, [&](int j, int c) { return uint32_t(s[j * C + c]); });
    for (int i = b; i < n; ++i) step(i, at);
}
static void boxColumns(const uint8_t* s, uint8_t* d, int bytes, int h, int k, int top) {
    std::vector<uint32_t> sum(static_cast<size_t>(bytes), 0u);
    uint32_t inv = uint32_t(65536.0 / k + 0.5);
    std::vector<uint8_t> none(static_cast<size_t>(bytes), uint8_t(0));
    auto row = [&](int y) { return y < 0 || y >= h ? none.data() : s + ptrdiff_t(y) * bytes; };
    for (int y = -top; y < k - top; ++y) {
        const uint8_t* r = row(y);
        for (int i = 0; i < bytes; ++i) sum[size_t(i)] += r[i];
    }
    uint32_t* su = sum.data();
    for (int y = 0; y < h; ++y) {
        const uint8_t *in = row(y + k - top), *out = row(y - top);
        uint8_t* o = d + ptrdiff_t(y) * bytes;
        for (int i = 0; i < bytes; ++i) {
            uint32_t v = (su[i] * inv + 32768) >> 16;
            o[i] = uint8_t(v > 255 ? 255 : v);
            su[i] += uint32_t(in[i]) - out[i];
        }
    }
}
template <int C>
static void blur(std::vector<uint8_t>& p, int w, int h, int k) {
    if (k < 2) return;
    std::vector<uint8_t> q(p.size());
    for (int pass = 0; pass < 2; ++pass) {
        int before = pass ? k / 2 : (k - 1) / 2;
        for (int y = 0; y < h; ++y)
            boxRow<C>(&p[size_t(y) * size_t(w) * C], &q[size_t(y) * size_t(w) * C], w, k, before);
        boxColumns(q.data(), p.data(), w * C, h, k, before);
    }
}

static void matrixRow(uint32_t* p, int n, const ColorMatrix& m) {
    for (int i = 0; i < n; ++i) {
        uint32_t c = straight(p[i]).argb;
        float in[4] = {float(c >> 16 & 255), float(c >> 8 & 255), float(c & 255), float(c >> 24)};
        uint32_t o[4];
        for (int k = 0; k < 4; ++k) {
            const float* r = m.m + k * 5;
            o[k] = uint32_t(
                std::clamp(r[0] * in[0] + r[1] * in[1] + r[2] * in[2] + r[3] * in[3] + r[4], 0.f, 255.f) +
                0.5f);
        }
        p[i] = premul(o[3] << 24 | o[0] << 16 | o[1] << 8 | o[2]);
    }
}
void Bitmap::colorMatrix(Area where, const ColorMatrix& m) {
    IRect area = IRect(where) & box();
    uint32_t* p = edit();
    for (int y = area.y0; y < area.y1; ++y) matrixRow(p + y * stride_ + area.x0, area.w(), m);
}

Ref<Bitmap> applyFilter(const Bitmap& b, const Filter& f, float scale, float& gx, float& gy) {
    if (f.kind == Filter::MatrixKind) {
        auto r = b.clone();
        r->colorMatrix({0, 0, r->width(), r->height()}, f.matrix);
        return r;
    }
    int k = std::max(1, int(f.blur * scale + 0.5f)), dx = int(std::lround(f.dx * scale)),
        dy = int(std::lround(f.dy * scale));
    int g = k + 1 + std::max(std::abs(dx), std::abs(dy)), w = b.width() + 2 * g, h = b.height() + 2 * g;
    gx = gy = float(g);
    auto out = make<Bitmap>(w, h);
    uint32_t* o = out->edit();
    if (f.kind == Filter::BlurKind) {
        std::vector<uint8_t> p(size_t(w) * size_t(h) * 4);
        for (int y = 0; y < b.height(); ++y)
            std::memcpy(&p[(size_t(y + g) * size_t(w) + size_t(g)) * 4], b.pixels() + y * b.stride(),
                        size_t(b.width()) * 4);
        blur<4>(p, w, h, k);
        for (int y = 0; y < h; ++y)
            std::memcpy(o + y * out->stride(), &p[size_t(y) * size_t(w) * 4], size_t(w) * 4);
        return out;
    }
    std::vector<uint8_t> a(size_t(w) * size_t(h));  // glow and shadow need the alpha only
    for (int y = 0; y < b.height(); ++y) {
        const uint32_t* s = b.pixels() + y * b.stride();
        uint8_t* d = &a[size_t(y + g + dy) * size_t(w) + size_t(g + dx)];
        for (int x = 0; x < b.width(); ++x) d[x] = uint8_t(s[x] >> 24);
    }
    if (f.kind == Filter::InnerGlowKind)
        for (auto& v : a) v = uint8_t(255 - v);
    blur<1>(a, w, h, k);
    uint32_t c = premul(f.color), lut[256];
    for (int i = 0; i < 256; ++i) {
        uint32_t v = uint32_t(std::clamp(float(i) * f.strength, 0.f, 255.f)), p = 0;
        for (int sh = 0; sh < 32; sh += 8) p |= ((c >> sh & 255) * v + 127) / 255 << sh;
        lut[i] = p;
    }
    for (int y = 0; y < h; ++y) {
        const uint8_t* s = &a[size_t(y) * size_t(w)];
        uint32_t* d = o + y * out->stride();
        for (int x = 0; x < w; ++x) d[x] = lut[s[x]];
        if (f.kind == Filter::InnerGlowKind) {  // only on the picture's own pixels, and over them
            const bool inside = y >= g && y < g + b.height();
            std::vector<uint32_t> own(size_t(w), 0u);
            if (inside)
                std::memcpy(&own[size_t(g)], b.pixels() + (y - g) * b.stride(), size_t(b.width()) * 4);
            px->mask(d, own.data(), w);
            px->over(own.data(), d, w);
            std::memcpy(d, own.data(), size_t(w) * 4);
            continue;
        }
        if (y >= g && y < g + b.height()) px->over(d + g, b.pixels() + (y - g) * b.stride(), b.width());
    }
    return out;
}

}  // namespace platform
