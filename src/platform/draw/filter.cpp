#include "platform/draw/render.h"
#include <algorithm>
#include <cmath>
#include <cstring>
#include <memory>

namespace platform {

// One channel, 8.8 fixed, so that many passes and a strength of 100 show no steps.
struct Plane {
    int w, h;
    std::unique_ptr<int32_t[]> v;
    Plane(int w, int h, int32_t fill) : Plane(w, h) { std::fill_n(v.get(), size_t(w) * size_t(h), fill); }
    Plane(int w, int h) : w(w), h(h), v(new int32_t[size_t(w) * size_t(h)]) {}  // to be written over
    int32_t* row(int y) { return &v[size_t(y) * size_t(w)]; }
};

// Three boxes after each other are nearly round, one is a square: so any number of passes becomes three boxes
// that spread as much. Their width is a real number, or a growing blur would jump.
static float boxWidth(float size, int passes) {
    size = size > 1 ? std::min(size, 255.f) : 1;
    return std::sqrt((size * size - 1) * float(std::clamp(passes, 1, 15)) / 3 + 1);
}
static int boxReach(float width) { return 3 * int(std::ceil((width - 1) / 2)); }

static void boxDown(Plane& from, Plane& to, float width) {
    const float side = (width - 1) / 2;
    const int whole = int(side), w = from.w;
    to.w = from.w;
    to.h = from.h;
    const std::vector<int32_t> none(size_t(w), 0);
    std::vector<int32_t> sum = none;
    auto row = [&](int y) { return y < 0 || y >= from.h ? none.data() : from.row(y); };
    for (int y = 0; y < std::min(whole, from.h); ++y)
        for (int x = 0; x < w; ++x) sum[size_t(x)] += from.row(y)[x];
    for (int y = 0; y < from.h; ++y)
        px->box(to.row(y), sum.data(), w, row(y + whole), row(y - whole), row(y - whole - 1),
                row(y + whole + 1), 1 / width, (side - float(whole)) / width);
}
static void turn(Plane& p, Plane& t) {
    t.w = p.h;
    t.h = p.w;
    constexpr int block = 16;  // so that both sides stay in the cache
    for (int y0 = 0; y0 < p.h; y0 += block)
        for (int x0 = 0; x0 < p.w; x0 += block)
            for (int x = x0; x < std::min(x0 + block, p.w); ++x)
                for (int y = y0; y < std::min(y0 + block, p.h); ++y) t.row(x)[y] = p.row(y)[x];
}
static void blur(Plane& p, float widthX, float widthY) {
    Plane other(p.w, p.h);
    for (float width : {widthY, widthX}) {
        if (width > 1) {
            boxDown(p, other, width);
            boxDown(other, p, width);
            boxDown(p, other, width);
            std::swap(p, other);
        }
        turn(p, other);
        std::swap(p, other);
    }
}

static void matrixRow(uint32_t* p, int n, const ColorMatrix& m) {
    for (int i = 0; i < n; ++i) {
        const uint32_t c = straight(p[i]).argb;
        const float in[4] = {float(c >> 16 & 255), float(c >> 8 & 255), float(c & 255), float(c >> 24)};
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
    if (Bitmap* b = changedToo()) b->colorMatrix(twice(where), m);
    const IRect area = IRect(where) & box();
    uint32_t* p = change();
    for (int y = area.y0; y < area.y1; ++y) matrixRow(p + y * stride_ + area.x0, area.w(), m);
}

// Where a shadow falls.
static Point offset(const Filter& f, float scaleX, float scaleY) {
    if (f.kind != Filter::Shadow || !(std::abs(f.distance) < 1000)) return {};
    const float turn = f.angle * 0.01745329f;
    const Point p{std::round(f.distance * std::cos(turn) * scaleX),
                  std::round(f.distance * std::sin(turn) * scaleY)};
    return std::abs(p.x) + std::abs(p.y) < 2048 ? p : Point{};  // larger than any screen
}
float filterReach(const Filter& f, float scaleX, float scaleY) {
    const Point d = offset(f, scaleX, scaleY);
    return float(std::max(boxReach(boxWidth(f.blurX * scaleX, f.quality)),
                          boxReach(boxWidth(f.blurY * scaleY, f.quality)))) +
           std::max(std::abs(d.x), std::abs(d.y));
}

namespace {
// How far the picture grows on each side.
struct Margin {
    int x = 0, y = 0;
};
Ref<Bitmap> grown(const Still& s, Margin m) {  // none: so large is no picture
    const int w = s.picture->width() + 2 * m.x, h = s.picture->height() + 2 * m.y;
    auto b = make<Bitmap>(w, h);
    return b->width() < w || b->height() < h ? nullptr : b;
}
const uint32_t* row(const Bitmap& b, int y) { return b.pixels() + ptrdiff_t(y) * b.stride(); }
}  // namespace

Still applyFilter(const Still& s, const Filter& f, float scaleX, float scaleY) {
    const Bitmap& from = *s.picture;
    if (f.kind == Filter::Colors) {
        auto b = from.clone();
        b->colorMatrix({0, 0, b->width(), b->height()}, f.matrix);
        return {b, s.x, s.y};
    }
    const float wx = boxWidth(f.blurX * scaleX, f.quality), wy = boxWidth(f.blurY * scaleY, f.quality);
    const Margin m{boxReach(wx), boxReach(wy)};
    const auto out = grown(s, m);
    if (!out) return s;
    const int w = out->width(), h = out->height();
    uint32_t* o = out->edit();
    parallel(4, [&](int channel) {
        Plane p(w, h, 0);
        for (int y = 0; y < from.height(); ++y) {
            const auto* s = reinterpret_cast<const uint8_t*>(row(from, y)) + channel;
            int32_t* d = p.row(y + m.y) + m.x;
            for (int x = 0; x < from.width(); ++x) d[x] = s[4 * x] << 8;
        }
        blur(p, wx, wy);
        for (int y = 0; y < h; ++y) {
            auto* d = reinterpret_cast<uint8_t*>(o + ptrdiff_t(y) * out->stride()) + channel;
            const int32_t* s = p.row(y);
            for (int x = 0; x < w; ++x) d[4 * x] = uint8_t(std::min(255, (s[x] + 128) >> 8));
        }
    });
    return {out, s.x - m.x, s.y - m.y};
}

bool isShade(const Filter& f) {
    return f.kind == Filter::Glow || f.kind == Filter::InnerGlow || f.kind == Filter::Shadow;
}
// The blurred alpha of the picture; for an inner glow that of what is clear.
Still shadeOf(const Still& s, const Filter& f, float scaleX, float scaleY) {
    const Bitmap& from = *s.picture;
    const float wx = boxWidth(f.blurX * scaleX, f.quality), wy = boxWidth(f.blurY * scaleY, f.quality);
    const Point away = offset(f, scaleX, scaleY);
    const int dx = int(away.x), dy = int(away.y);
    const bool inner = f.kind == Filter::InnerGlow;
    const Margin m = inner ? Margin() : Margin{boxReach(wx) + std::abs(dx), boxReach(wy) + std::abs(dy)};
    const auto out = grown(s, m);
    if (!out) return {};
    const int w = out->width(), h = out->height();
    const int reachX = inner ? boxReach(wx) : 0, reachY = inner ? boxReach(wy) : 0;
    Plane p(w + 2 * reachX, h + 2 * reachY, inner ? 255 << 8 : 0);
    for (int y = 0; y < from.height(); ++y)
        for (int x = 0; x < from.width(); ++x) {
            const int32_t a = int32_t(row(from, y)[x] >> 24);
            p.row(y + m.y + dy + reachY)[x + m.x + dx + reachX] = (inner ? 255 - a : a) << 8;
        }
    blur(p, wx, wy);
    const float strength = f.strength / 256;
    uint32_t* o = out->edit();
    for (int y = 0; y < h; ++y) {
        uint32_t* d = o + ptrdiff_t(y) * out->stride();
        const int32_t* a = p.row(y + reachY) + reachX;
        for (int x = 0; x < w; ++x)
            d[x] = uint32_t(int(std::min(float(a[x]) * strength, 255.f) + 0.5f)) << 24;
    }
    return {out, s.x - m.x, s.y - m.y};
}
Still applyShade(const Still& s, const Still& shade, const Filter& f) {
    if (!shade.picture) return s;
    const Bitmap& from = *s.picture;
    const int w = shade.picture->width(), h = shade.picture->height();
    auto out = make<Bitmap>(w, h);
    uint32_t* o = out->edit();
    const uint32_t c = premul(f.color);
    const uint32_t alpha = uint32_t(std::clamp(f.alpha, 0.f, 1.f) * 256 + 0.5f);
    std::vector<uint32_t> strength(size_t(w), 0u), own;
    for (int y = 0; y < h; ++y) {
        uint32_t* d = o + ptrdiff_t(y) * out->stride();
        const uint32_t* a = row(*shade.picture, y);
        for (int x = 0; x < w; ++x) strength[size_t(x)] = ((a[x] >> 24) * alpha + 128) >> 8 << 24;
        std::fill_n(d, w, c);
        px->mask(d, strength.data(), w);
        const int sy = y + shade.y - s.y;
        if (f.kind == Filter::InnerGlow) {  // only where the picture is, and over it
            px->mask(d, row(from, sy), w);
            own.assign(row(from, sy), row(from, sy) + w);
            px->over(own.data(), d, w);
            std::memcpy(d, own.data(), size_t(w) * 4);
        } else if (sy >= 0 && sy < from.height()) {
            px->over(d + (s.x - shade.x), row(from, sy), from.width());
        }
    }
    return {out, shade.x, shade.y};
}

}  // namespace platform
