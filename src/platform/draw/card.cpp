#include "platform/draw/card.h"
#include "platform/draw/render.h"
#include <algorithm>
#include <bit>
#include <cmath>

namespace platform {

namespace {
struct View {  // in pixels of the target
    float cos, sin, depth, focus;
    Point vanishing;
    float nearness(float x) const { return focus / std::max(focus / 8, focus + depth + x * sin); }
    Point seen(float x, float y) const {
        const float k = nearness(x);
        return {vanishing.x + (x * cos - vanishing.x) * k, vanishing.y + (y - vanishing.y) * k};
    }
    float back(float seenX) const {  // which x of the card is seen there
        const float away = seenX - vanishing.x;
        return (vanishing.x * focus + away * (focus + depth)) / (cos * focus - sin * away);
    }
};

Still seen(const Still& flat, const View& v) {
    const float x0 = float(flat.x), y0 = float(flat.y), x1 = x0 + float(flat.picture->width()),
                y1 = y0 + float(flat.picture->height());
    const Point c[] = {v.seen(x0, y0), v.seen(x1, y0), v.seen(x0, y1), v.seen(x1, y1)};
    const auto [l, r] = std::minmax({c[0].x, c[1].x, c[2].x, c[3].x});
    const auto [t, b] = std::minmax({c[0].y, c[1].y, c[2].y, c[3].y});
    if (!(r - l < 4096 && b - t < 4096 && std::abs(l) + std::abs(t) < 1e6f)) return {};
    const int left = int(std::floor(l)) - 1, top = int(std::floor(t)) - 1;
    const int w = int(std::ceil(r)) + 1 - left, h = int(std::ceil(b)) + 1 - top;
    auto out = make<Bitmap>(w, h);
    uint32_t* o = out->edit();

    Source s;  // every column of the target is a stretched column of the card, read as a row
    s.way = Source::Sample;
    s.soft = true;
    s.px = flat.picture->pixels();
    s.stride = flat.picture->stride();
    s.w = flat.picture->width();
    s.h = flat.picture->height();
    s.box = {0, 0, h, 1};
    std::vector<uint32_t> line(size_t(h) + 16), even(line.size()), odd(line.size());
    for (int i = 0; i < w; ++i) {
        const float at = float(left + i), wide = std::abs(v.back(at + 1) - v.back(at));
        int parts = 1, shift = 0;  // a narrow card is the mean of the columns that fall together
        for (; float(parts) < wide && parts < 16; parts *= 2) ++shift;
        std::fill(even.begin(), even.end(), 0u);
        std::fill(odd.begin(), odd.end(), 0u);
        for (int k = 0; k < parts; ++k) {
            const float x = v.back(at + (float(k) + 0.5f) / float(parts));
            if (!(x > x0 - wide && x < x1 + wide)) continue;
            const float near = v.nearness(x);
            s.u0 = std::llround(double(x - x0 - 0.5f) * 65536);
            s.v0 = std::llround(
                double(v.vanishing.y + (float(top) + 0.5f - v.vanishing.y) / near - y0 - 0.5f) * 65536);
            s.dv = int32_t(std::lround(65536 / near));
            s.eu = float(parts) / std::max(wide, 1e-3f);
            s.ev = near;
            Span sp{0, h};
            const uint32_t* p = s.fetch(0, sp, line.data());
            for (int y = sp.x0; y < sp.x1; ++y) {
                even[size_t(y)] += p[y - sp.x0] & 0xff00ff;
                odd[size_t(y)] += p[y - sp.x0] >> 8 & 0xff00ff;
            }
        }
        for (int y = 0; y < h; ++y)
            o[y * out->stride() + i] =
                (even[size_t(y)] >> shift & 0xff00ff) | (odd[size_t(y)] >> shift & 0xff00ff) << 8;
    }
    return {out, left, top};
}
}  // namespace

bool Card::facing() const { return std::cos(turn * 0.01745329f) >= 0; }

void Card::paint(Recorder& to) {
    if (turn == 0 && depth == 0) return Container::paint(to);
    const Matrix m = to.matrix();
    const float size = std::sqrt(std::abs(m.a * m.d - m.b * m.c));
    if (!(size > 0 && size < 1e4f)) return;
    const float angle = turn * 0.01745329f;
    const View v{std::cos(angle),
                 std::sin(angle),
                 depth * size,
                 std::max(focus, 1.f) * size,
                 {vanishing.x * size, vanishing.y * size}};
    const Still& flat =
        to.still(Matrix::scale(size, size), {-1024, -1024, 1024, 1024}, [&] { Container::paint(to); });
    if (!flat.picture || std::abs(v.cos) < 1e-3f) return;
    uint64_t key = flat.key;
    for (float f : {turn, v.depth, v.focus, v.vanishing.x, v.vanishing.y})
        key = mix(key, std::bit_cast<uint32_t>(f));
    const Still& s = to.still(key, [&] { return seen(flat, v); });
    if (s.picture)
        to.picture(*s.picture, Matrix{1 / size, 0, 0, 1 / size, float(s.x) / size, float(s.y) / size}, true,
                   false);
}

}  // namespace platform
