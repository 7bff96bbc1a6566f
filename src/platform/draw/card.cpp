/*
 * Draws a container as a flat card turned about the upright line x = 0 and seen in perspective.
 * paint() gets a flat still of the contents at the scale of the target, has seen() rebuild it
 * column by column, and places the result with that scale taken out again. The turned still has a
 * key mixed from the flat one's key and the numbers of the view, so a change in either asks for a
 * new one.
 */
#include "platform/draw/card.h"
#include "platform/draw/render.h"
#include <algorithm>
#include <bit>
#include <cmath>

namespace platform {

namespace {
struct View {  // how the card is seen, in pixels of the target
    float cos, sin, depth, focus;
    Point vanishing;
    // The enlargement at x: 1 on the axis at depth 0, and 500 / 600 for x = 100 edge-on with focus
    // 500. The lower limit of focus / 8 keeps the divisor positive near or behind the eye and caps
    // the result at 8.
    float nearness(float x) const { return focus / std::max(focus / 8, focus + depth + x * sin); }
    Point seen(float x, float y) const {
        const float k = nearness(x);
        return {vanishing.x + (x * cos - vanishing.x) * k, vanishing.y + (y - vanishing.y) * k};
    }
    float back(float seenX) const {  // the x of the card that is seen there
        const float away = seenX - vanishing.x;
        // This is seen() solved for x, without the cap in nearness(). With no turn, focus and
        // depth 500 and the vanishing point at 0, a seen x of 50 gives back 100.
        return (vanishing.x * focus + away * (focus + depth)) / (cos * focus - sin * away);
    }
};

Still seen(const Still& flat, const View& view) {
    const float x0 = float(flat.x), x1 = x0 + float(flat.picture->width());
    const float y0 = float(flat.y), y1 = y0 + float(flat.picture->height());
    const Point corners[] = {view.seen(x0, y0), view.seen(x1, y0), view.seen(x0, y1), view.seen(x1, y1)};
    const auto [x, right] = std::minmax({corners[0].x, corners[1].x, corners[2].x, corners[3].x});
    const auto [y, bottom] = std::minmax({corners[0].y, corners[1].y, corners[2].y, corners[3].y});
    // Written as a negation so that NaN is refused as well as a picture too large or too far off.
    if (!(right - x < 4096 && bottom - y < 4096 && std::abs(x) + std::abs(y) < 1e6f)) return {};
    // One pixel more on each side leaves room for soft edges.
    const int left = int(std::floor(x)) - 1, top = int(std::floor(y)) - 1;
    const int width = int(std::ceil(right)) + 1 - left, height = int(std::ceil(bottom)) + 1 - top;
    auto out = make<Bitmap>(width, height);
    uint32_t* to = out->edit();

    Source column;  // every column of the target is a stretched column of the card, read as a row
    column.way = Source::Sample;
    column.soft = true;
    column.px = flat.picture->pixels();
    column.stride = flat.picture->stride();
    column.w = flat.picture->width();
    column.h = flat.picture->height();
    column.box = {0, 0, height, 1};
    std::vector<uint32_t> line(size_t(height) + 16), even(line.size()), odd(line.size());
    for (int i = 0; i < width; ++i) {
        const float at = float(left + i), wide = std::abs(view.back(at + 1) - view.back(at));
        int parts = 1, shift = 0;  // a narrow card is the mean of the columns that fall together
        // Takes the next power of two, at most 16, so that the mean is a plain shift: a pixel that
        // spans 5 card columns gets 8 samples and a shift of 3. Sums reach 16 * 255 = 4080 and
        // stay within their 16 bits.
        for (; float(parts) < wide && parts < 16; parts *= 2) ++shift;
        std::fill(even.begin(), even.end(), 0u);
        std::fill(odd.begin(), odd.end(), 0u);
        for (int part = 0; part < parts; ++part) {
            const float x = view.back(at + (float(part) + 0.5f) / float(parts));
            // Skips samples clearly off the card, and NaN too, since back() can divide by zero.
            if (!(x > x0 - wide && x < x1 + wide)) continue;
            const float near = view.nearness(x);
            // Places are in 1/65536 of a pixel, and the halves convert between pixel edges and
            // centres. Vertically this undoes View::seen(): at a nearness of 0.5, each target row
            // moves two card rows on.
            column.u0 = std::llround(double(x - x0 - 0.5f) * 65536);
            column.v0 = std::llround(
                double(view.vanishing.y + (float(top) + 0.5f - view.vanishing.y) / near - y0 - 0.5f) * 65536);
            column.dv = int32_t(std::lround(65536 / near));
            column.eu = float(parts) / std::max(wide, 1e-3f);
            column.ev = near;
            Span span{0, height};
            const uint32_t* pixels = column.fetch(0, span, line.data());
            // fetch() may narrow the span; the pixels it returns begin at span.x0.
            for (int y = span.x0; y < span.x1; ++y) {
                even[size_t(y)] += pixels[y - span.x0] & 0xff00ff;
                odd[size_t(y)] += pixels[y - span.x0] >> 8 & 0xff00ff;
            }
        }
        for (int y = 0; y < height; ++y)
            to[y * out->stride() + i] =
                (even[size_t(y)] >> shift & 0xff00ff) | (odd[size_t(y)] >> shift & 0xff00ff) << 8;
    }
    return {out, left, top};
}
}  // namespace

bool Card::facing() const { return std::cos(turn * degree) >= 0; }

void Card::paint(Recorder& to) {
    if (turn == 0 && depth == 0) return Container::paint(to);
    const Matrix matrix = to.matrix();
    // One scale stands for the whole matrix, taken from the area: 2 by 8 gives 4.
    const float size = std::sqrt(std::abs(matrix.a * matrix.d - matrix.b * matrix.c));
    if (!(size > 0 && size < 1e4f)) return;
    const float angle = turn * degree;
    // Lengths are multiplied by `size` because View counts in target pixels. A focus of at least 1
    // keeps its divisions defined.
    const View view{std::cos(angle),
                    std::sin(angle),
                    depth * size,
                    std::max(focus, 1.f) * size,
                    {vanishing.x * size, vanishing.y * size}};
    const Still& flat =
        to.still(Matrix::scale(size, size), {-1024, -1024, 1024, 1024}, [&] { Container::paint(to); });
    // Within about 0.06 degrees of edge-on nothing is drawn.
    if (!flat.picture || std::abs(view.cos) < 1e-3f) return;
    uint64_t key = flat.key;
    // The exact bits go into the key, so even the smallest change of a number counts. `size`
    // enters through view.focus.
    for (float number : {turn, view.depth, view.focus, view.vanishing.x, view.vanishing.y})
        key = mix(key, std::bit_cast<uint32_t>(number));
    const Still& turned = to.still(key, [&] { return seen(flat, view); });
    if (turned.picture)
        to.picture(*turned.picture,
                   Matrix{1 / size, 0, 0, 1 / size, float(turned.x) / size, float(turned.y) / size}, true,
                   false);
}

}  // namespace platform
