/*
 * Applies filters to a finished picture: colour matrices, blurs, and the glows and shadows made
 * from its alpha. A blur works on one channel at a time, in a Plane that is blurred down its
 * columns and laid on its side, twice, so that it ends upright again. Colours and blurs take one
 * step, applyFilter; shades take two, shadeOf for the blurred alpha and then applyShade for colour
 * and picture. Where a result grows, the place of the Still moves back by the same margin, so the
 * picture stays where it was.
 */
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
    // The values are not set, so every one has to be written before it is read.
    Plane(int w, int h) : w(w), h(h), v(new int32_t[size_t(w) * size_t(h)]) {}  // to be written over
    int32_t* row(int y) { return &v[size_t(y) * size_t(w)]; }
};

// One box blurs to a square, three after each other nearly to a circle: so any number of passes becomes three
// boxes that spread as much. Their width is a real number, or a growing blur would jump.
static float boxWidth(float size, int passes) {
    size = size > 1 ? std::min(size, 255.f) : 1;
    // A box of width s spreads by (s * s - 1) / 12, and spreads add up over the passes; solving
    // for three equal boxes gives this. Size 5 with three passes stays 5, with one pass it becomes
    // 3.
    return std::sqrt((size * size - 1) * float(std::clamp(passes, 1, 15)) / 3 + 1);
}
// Each of the three boxes reaches (width - 1) / 2 further, rounded up to whole pixels: a width of
// 5 gives 6.
static int boxReach(float width) { return 3 * int(std::ceil((width - 1) / 2)); }

// The two planes must differ, as rows above the current one are still read after their results are
// written. Rows outside count as zeros.
static void boxDown(Plane& from, Plane& to, float width) {
    const float side = (width - 1) / 2;
    const int whole = int(side), w = from.w;
    const std::vector<int32_t> none(size_t(w), 0);
    std::vector<int32_t> sum = none;
    auto row = [&](int y) { return y < 0 || y >= from.h ? none.data() : from.row(y); };
    // Row y + whole is handed over in the loop below, so the sum starts with the rows before it, 0
    // to whole - 1.
    for (int y = 0; y < std::min(whole, from.h); ++y)
        for (int x = 0; x < w; ++x) sum[size_t(x)] += from.row(y)[x];
    // The last two rows are the outer ones, which count only in part. For a width of 4, whole is
    // 1: three rows weigh 1/4 each and the outer two 1/8 each, together 1.
    for (int y = 0; y < from.h; ++y)
        px->box(to.row(y), sum.data(), w, row(y + whole), row(y - whole), row(y - whole - 1),
                row(y + whole + 1), 1 / width, (side - float(whole)) / width);
}
static void transpose(const Plane& from, int32_t* to) {
    const int32_t* const pixels = from.v.get();
    const int w = from.w, h = from.h;
    constexpr int block = 16;  // so that both sides stay in the cache
    for (int y0 = 0; y0 < h; y0 += block)
        for (int x0 = 0; x0 < w; x0 += block)
            for (int x = x0; x < std::min(x0 + block, w); ++x)
                for (int y = y0; y < std::min(y0 + block, h); ++y) to[x * h + y] = pixels[y * w + x];
}
// Blurs down the columns, which the drawing threads share, and lays the plane on its side.
static Plane blurDown(Plane& plane, float width) {
    // With a height of 256 a strip has 128 columns, so a plane 300 wide makes three strips of 128,
    // 128 and 44.
    const int h = plane.h, strip = std::max(64, 32768 / h);  // fewer are not worth waking a thread
    Plane turned(h, plane.w);
    parallel((plane.w + strip - 1) / strip, [&](int number) {
        const int left = number * strip, w = std::min(strip, plane.w - left);
        Plane one(w, h), other(w, h);
        for (int y = 0; y < h; ++y) std::copy_n(plane.row(y) + left, w, one.row(y));
        // At width 1 there is nothing to blur, but the plane must still be turned, because blur()
        // counts on two turns.
        if (width > 1) {
            boxDown(one, other, width);
            boxDown(other, one, width);
            boxDown(one, other, width);
            // The third pass ends in the other plane; the swap puts the result where transpose()
            // reads it.
            std::swap(one, other);
        }
        // Columns of the strip become whole rows of the result, so no two threads write to the
        // same place.
        transpose(one, turned.row(left));
    });
    return turned;
}
static void blur(Plane& plane, float widthX, float widthY) {
    // Columns first. Then the plane lies on its side, so the second round blurs the former rows
    // and turns it upright.
    for (float width : {widthY, widthX}) plane = blurDown(plane, width);
}

static void matrixRow(uint32_t* pixels, int count, const ColorMatrix& matrix) {
    for (int i = 0; i < count; ++i) {
        // The matrix is meant for straight colours, so the alpha is divided out first and
        // multiplied in again at the end.
        const uint32_t color = straight(pixels[i]).argb;
        const float in[4] = {float(color >> 16 & 255), float(color >> 8 & 255), float(color & 255),
                             float(color >> 24)};
        uint32_t out[4];
        for (int part = 0; part < 4; ++part) {
            const float* row = matrix.m + part * 5;
            // The fifth number of a row is added as it is, on the scale of 0 to 255: red 250 plus
            // 20 is held at 255. The clamp comes before the conversion, since a negative float
            // does not fit an unsigned number.
            out[part] = uint32_t(
                std::clamp(row[0] * in[0] + row[1] * in[1] + row[2] * in[2] + row[3] * in[3] + row[4], 0.f,
                           255.f) +
                0.5f);
        }
        pixels[i] = premul(out[3] << 24 | out[0] << 16 | out[1] << 8 | out[2]);
    }
}
void Bitmap::colorMatrix(Area where, const ColorMatrix& matrix) {
    // A finer bitmap that goes with this one gets the same change, over the area in its own
    // pixels.
    if (Bitmap* finer = finerToChange()) finer->colorMatrix(twice(where), matrix);
    const IRect area = IRect(where) & box();
    uint32_t* pixels = change();
    for (int y = area.y0; y < area.y1; ++y) matrixRow(pixels + y * stride_ + area.x0, area.w(), matrix);
}

// Where a shadow falls.
static Point offset(const Filter& filter, float scaleX, float scaleY) {
    // Written as a negation so that a distance that is not a number ends here too. Rounding to
    // whole pixels lets shadeOf move the alpha without blending: distance 4 at 45 degrees gives 3,
    // 3.
    if (filter.kind != Filter::Shadow || !(std::abs(filter.distance) < 1000)) return {};
    const float turn = filter.angle * degree;
    const Point shift{std::round(filter.distance * std::cos(turn) * scaleX),
                      std::round(filter.distance * std::sin(turn) * scaleY)};
    return std::abs(shift.x) + std::abs(shift.y) < 2048 ? shift : Point{};  // larger than any screen
}
float filterReach(const Filter& filter, float scaleX, float scaleY) {
    const Point shift = offset(filter, scaleX, scaleY);
    // One number for all four sides, so it takes the larger axis of both blur and shift. It must
    // not fall below the margins used by applyFilter and shadeOf, and so shares their helpers.
    return float(std::max(boxReach(boxWidth(filter.blurX * scaleX, filter.quality)),
                          boxReach(boxWidth(filter.blurY * scaleY, filter.quality)))) +
           std::max(std::abs(shift.x), std::abs(shift.y));
}

namespace {
// How far the picture grows on each side.
struct Margin {
    int x = 0, y = 0;
};
Ref<Bitmap> grown(const Still& still, Margin margin) {  // none if it would be too large for a picture
    const int width = still.picture->width() + 2 * margin.x, height = still.picture->height() + 2 * margin.y;
    auto bitmap = make<Bitmap>(width, height);
    // A bitmap that comes out smaller than asked for has hit its limit, and writing the full size
    // into it would run past its end.
    return bitmap->width() < width || bitmap->height() < height ? nullptr : bitmap;
}
const uint32_t* row(const Bitmap& b, int y) { return b.pixels() + ptrdiff_t(y) * b.stride(); }
}  // namespace

// Every kind but Colors is treated as a plain blur here. If the grown picture would be too large,
// the still comes back unchanged.
Still applyFilter(const Still& still, const Filter& filter, float scaleX, float scaleY) {
    const Bitmap& from = *still.picture;
    if (filter.kind == Filter::Colors) {
        auto colored = from.clone();
        colored->colorMatrix({0, 0, colored->width(), colored->height()}, filter.matrix);
        return {colored, still.x, still.y};
    }
    const float widthX = boxWidth(filter.blurX * scaleX, filter.quality);
    const float widthY = boxWidth(filter.blurY * scaleY, filter.quality);
    const Margin margin{boxReach(widthX), boxReach(widthY)};
    const auto out = grown(still, margin);
    if (!out) return still;
    const int width = out->width(), height = out->height();
    uint32_t* pixels = out->edit();
    // Each channel writes its own byte of every pixel, so the four can run side by side. The
    // pixels are premultiplied, so clear ones bring no colour of their own into the blur.
    parallel(4, [&](int channel) {
        Plane plane(width, height, 0);
        for (int y = 0; y < from.height(); ++y) {
            const auto* bytes = reinterpret_cast<const uint8_t*>(row(from, y)) + channel;
            int32_t* to = plane.row(y + margin.y) + margin.x;
            for (int x = 0; x < from.width(); ++x) to[x] = bytes[4 * x] << 8;
        }
        blur(plane, widthX, widthY);
        for (int y = 0; y < height; ++y) {
            auto* bytes = reinterpret_cast<uint8_t*>(pixels + ptrdiff_t(y) * out->stride()) + channel;
            const int32_t* blurred = plane.row(y);
            for (int x = 0; x < width; ++x) bytes[4 * x] = uint8_t(std::min(255, (blurred[x] + 128) >> 8));
        }
    });
    // With a reach of 6 a picture 20 wide at x 10 becomes 32 wide at x 4.
    return {out, still.x - margin.x, still.y - margin.y};
}

bool isShade(const Filter& f) {
    return f.kind == Filter::Glow || f.kind == Filter::InnerGlow || f.kind == Filter::Shadow;
}
// The blurred alpha of the picture; for an inner glow that of what is clear.
Still shadeOf(const Still& still, const Filter& filter, float scaleX, float scaleY) {
    const Bitmap& from = *still.picture;
    const float widthX = boxWidth(filter.blurX * scaleX, filter.quality);
    const float widthY = boxWidth(filter.blurY * scaleY, filter.quality);
    const Point away = offset(filter, scaleX, scaleY);
    const int dx = int(away.x), dy = int(away.y);
    const bool inner = filter.kind == Filter::InnerGlow;
    // The shift is added on both sides though the shadow moves to one. With a reach of 6 and dx at
    // -3 the margin is 9 and the alpha starts at column 6, which still leaves room for the blur.
    const Margin margin =
        inner ? Margin() : Margin{boxReach(widthX) + std::abs(dx), boxReach(widthY) + std::abs(dy)};
    const auto out = grown(still, margin);
    if (!out) return {};
    const int width = out->width(), height = out->height();
    const int reachX = inner ? boxReach(widthX) : 0;
    const int reachY = inner ? boxReach(widthY) : 0;
    // An inner glow keeps its size but needs a border that counts as clear, 255 when inverted.
    // Without it the zeros that boxDown reads outside would pass for solid, and the glow would
    // fade at the picture's edges.
    Plane plane(width + 2 * reachX, height + 2 * reachY, inner ? 255 << 8 : 0);
    for (int y = 0; y < from.height(); ++y) {
        const uint32_t* const pixels = row(from, y);
        int32_t* const to = plane.row(y + margin.y + dy + reachY) + margin.x + dx + reachX;
        for (int x = 0, count = from.width(); x < count; ++x) {
            const int32_t alpha = int32_t(pixels[x] >> 24);
            to[x] = (inner ? 255 - alpha : alpha) << 8;
        }
    }
    blur(plane, widthX, widthY);
    // 65280 makes the faintest alpha solid; far more would not fit into the whole numbers below.
    const float strength = std::min(filter.strength, 65280.f) / 256;
    uint32_t* pixels = out->edit();
    for (int y = 0; y < height; ++y) {
        uint32_t* to = pixels + ptrdiff_t(y) * out->stride();
        const int32_t* alpha = plane.row(y + reachY) + reachX;
        // Alpha 128 is 32768 in the plane; with strength 2 it gives 256, held at 255. Only alpha
        // is written, as colour and opacity of the filter come in with applyShade.
        for (int x = 0; x < width; ++x)
            to[x] = uint32_t(std::min(int(float(alpha[x]) * strength + 0.5f), 255)) << 24;
    }
    return {out, still.x - margin.x, still.y - margin.y};
}
// The shade has to come from shadeOf() for a still of the same size and place, as the rows are
// laid over each other without further checks of their width. An empty shade, as for a picture too
// large, changes nothing.
Still applyShade(const Still& still, const Still& shade, const Filter& filter) {
    if (!shade.picture) return still;
    const Bitmap& from = *still.picture;
    const int width = shade.picture->width(), height = shade.picture->height();
    auto out = make<Bitmap>(width, height);
    uint32_t* pixels = out->edit();
    const uint32_t color = premul(filter.color);
    // Runs to 256, not 255, so that full opacity leaves the shade as it is: (255 * 256 + 128) >> 8
    // is 255. At one half, 200 becomes 100.
    const uint32_t alpha = uint32_t(std::clamp(filter.alpha, 0.f, 1.f) * 256 + 0.5f);
    std::vector<uint32_t> strength(size_t(width), 0u), own;
    for (int y = 0; y < height; ++y) {
        uint32_t* to = pixels + ptrdiff_t(y) * out->stride();
        const uint32_t* alphas = row(*shade.picture, y);
        for (int x = 0; x < width; ++x) strength[size_t(x)] = ((alphas[x] >> 24) * alpha + 128) >> 8 << 24;
        std::fill_n(to, width, color);
        px->mask(to, strength.data(), width);
        const int fromY = y + shade.y - still.y;
        if (filter.kind == Filter::InnerGlow) {  // only where the picture is, and over it
            px->mask(to, row(from, fromY), width);
            // The glow is laid over a copy of the row, because the source picture must stay
            // untouched.
            own.assign(row(from, fromY), row(from, fromY) + width);
            px->over(own.data(), to, width);
            std::memcpy(to, own.data(), size_t(width) * 4);
        } else if (fromY >= 0 && fromY < from.height()) {
            // The picture goes over its glow or shadow, moved in by the margin. Rows above and
            // below it hold the shade alone.
            px->over(to + (still.x - shade.x), row(from, fromY), from.width());
        }
    }
    return {out, shade.x, shade.y};
}

}  // namespace platform
