#include "platform/draw/bitmap.h"
#include <algorithm>
#include <cmath>
#include <vector>
#include "platform/base/clock.h"

namespace platform {

// The corners of a grid lean somewhere; in between their slopes run into each other.
Ref<Bitmap> noiseBitmap(int width, int height, float baseX, float baseY, int octaves, uint32_t seed) {
    auto out = make<Bitmap>(width, height);
    const int w = out->width(), h = out->height();
    // Whole numbers of cells, so that the last one meets the first.
    const auto cells = [](int size, float base) {
        return int(std::clamp(float(size) / std::max(base, 1.f) + 0.5f, 1.f, float(size)));
    };
    int nx = cells(w, baseX), ny = cells(h, baseY);
    const auto soft = [](float t) { return t * t * t * (t * (t * 6 - 15) + 10); };
    std::vector<float> sum(size_t(w) * size_t(h), 0.f);
    std::vector<Point> lean;
    float weight = 1, total = 0;
    for (int o = 0; o < std::max(octaves, 1) && (o == 0 || (nx <= w && ny <= h)); ++o) {
        lean.clear();
        Random random(uint64_t(seed) << 8 | uint64_t(o));
        for (int i = 0; i < nx * ny; ++i) {
            const double angle = random.real(0, 6.2831853);
            lean.push_back({float(std::cos(angle)), float(std::sin(angle))});
        }
        for (int y = 0; y < h; ++y) {
            const float fy = (float(y) + 0.5f) * float(ny) / float(h), dy = fy - std::floor(fy), v = soft(dy);
            const Point *above = &lean[size_t(int(fy) * nx)], *below = &lean[size_t((int(fy) + 1) % ny * nx)];
            for (int x = 0; x < w; ++x) {
                const float fx = (float(x) + 0.5f) * float(nx) / float(w), dx = fx - std::floor(fx),
                            u = soft(dx);
                const int i = int(fx), j = (i + 1) % nx;
                const float a = above[i].x * dx + above[i].y * dy,
                            b = above[j].x * (dx - 1) + above[j].y * dy,
                            c = below[i].x * dx + below[i].y * (dy - 1),
                            d = below[j].x * (dx - 1) + below[j].y * (dy - 1);
                sum[size_t(y * w + x)] += weight * ((a + (b - a) * u) * (1 - v) + (c + (d - c) * u) * v);
            }
        }
        total += weight;
        weight /= 2;
        nx *= 2;
        ny *= 2;
    }
    uint32_t* p = out->edit();
    for (int y = 0; y < h; ++y)
        for (int x = 0; x < w; ++x) {
            const float v = 128 + 400 * sum[size_t(y * w + x)] / total;
            p[y * out->stride() + x] = 0xff000000u | uint32_t(std::clamp(v, 0.f, 255.f)) * 0x10101u;
        }
    return out;
}

}  // namespace platform
