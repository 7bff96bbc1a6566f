/*
 * Makes an opaque grey noise picture that repeats without a seam. Octaves are added up in a float
 * buffer, and just at the end the sum is divided by the total weight and turned into pixels.
 */
#include "platform/draw/bitmap.h"
#include <algorithm>
#include <cmath>
#include <vector>
#include "platform/base/clock.h"

namespace platform {

// Gradient noise: the ground leans another way at each corner of a grid, and in between these slopes run into
// each other. Every octave has a grid twice as fine, and half the weight.
Ref<Bitmap> noiseBitmap(int width, int height, float baseX, float baseY, int octaves, uint32_t seed) {
    auto out = make<Bitmap>(width, height);
    const int fullWidth = out->width(), fullHeight = out->height();
    // Whole numbers of cells, so that the last one meets the first.
    const auto cells = [](int size, float base) {
        // Rounds to the nearest count: 256 pixels at a base of 100 give 3 cells. There is at least
        // one cell and at most one per pixel.
        return int(std::clamp(float(size) / std::max(base, 1.f) + 0.5f, 1.f, float(size)));
    };
    int columns = cells(fullWidth, baseX), rows = cells(fullHeight, baseY);
    // Runs from 0 to 1 with no slope at either end, so cell borders show no crease.
    const auto soft = [](float t) { return t * t * t * (t * (t * 6 - 15) + 10); };
    std::vector<float> sum(size_t(fullWidth) * size_t(fullHeight), 0.f);
    std::vector<Point> lean;
    float weight = 1, total = 0;
    for (int octave = 0; octave < std::max(octaves, 1); ++octave) {
        // Cells finer than pixels add nothing useful; total counts just the octaves that were
        // added.
        if (octave > 0 && (columns > fullWidth || rows > fullHeight)) break;
        lean.clear();
        // The octave sits below the seed's bits, so each octave up to 256 draws its own
        // directions, and the same seed repeats them.
        Random random(uint64_t(seed) << 8 | uint64_t(octave));
        for (int i = 0; i < columns * rows; ++i) {
            const double angle = random.real(0, 6.2831853);
            lean.push_back({float(std::cos(angle)), float(std::sin(angle))});
        }
        for (int y = 0; y < fullHeight; ++y) {
            const float fy = (float(y) + 0.5f) * float(rows) / float(fullHeight);
            const float dy = fy - std::floor(fy), v = soft(dy);
            // The remainder leads from the last row of corners back to the first, which closes the
            // seam.
            const Point *above = &lean[size_t(int(fy) * columns)],
                        *below = &lean[size_t((int(fy) + 1) % rows * columns)];
            for (int x = 0; x < fullWidth; ++x) {
                const float fx = (float(x) + 0.5f) * float(columns) / float(fullWidth);
                const float dx = fx - std::floor(fx), u = soft(dx);
                const int i = int(fx), j = (i + 1) % columns;
                // Each corner gives its slope times the way from it to the pixel, hence the - 1
                // for the far corners.
                const float a = above[i].x * dx + above[i].y * dy;
                const float b = above[j].x * (dx - 1) + above[j].y * dy;
                const float c = below[i].x * dx + below[i].y * (dy - 1);
                const float d = below[j].x * (dx - 1) + below[j].y * (dy - 1);
                sum[size_t(y * fullWidth + x)] +=
                    weight * ((a + (b - a) * u) * (1 - v) + (c + (d - c) * u) * v);
            }
        }
        total += weight;
        weight /= 2;
        columns *= 2;
        rows *= 2;
    }
    uint32_t* pixels = out->edit();
    for (int y = 0; y < fullHeight; ++y)
        for (int x = 0; x < fullWidth; ++x) {
            // Zero becomes middle grey, and a mean of 0.1 becomes 168; what goes past the ends is
            // clamped.
            const float v = 128 + 400 * sum[size_t(y * fullWidth + x)] / total;
            pixels[y * out->stride() + x] = 0xff000000u | uint32_t(std::clamp(v, 0.f, 255.f)) * 0x10101u;
        }
    return out;
}

}  // namespace platform
