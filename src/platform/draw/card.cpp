#include "platform/draw/card.h"
#include "platform/draw/render.h"
#include <algorithm>
#include <cmath>
#include <cstring>

namespace platform {

static float turned(float degrees) { return degrees * 3.14159265f / 180; }

bool Card::facing() const { return std::cos(turned(turn)) >= 0; }

void Card::paint(Recorder& to) {
    Recorder flat({-2048, -2048, 2048, 2048});
    Container::paint(flat);
    flat.finish();
    const IRect e = flat.extent();
    if (e.empty()) return;
    uint64_t key = flat.hash();
    for (float v : {turn, depth, focus, vanishing.x, vanishing.y}) {
        uint32_t bits;
        std::memcpy(&bits, &v, 4);
        key = (key ^ bits) * 0x9e3779b97f4a7c15u;
    }
    if (key != key_ || !picture_) {
        key_ = key;
        auto from = make<Bitmap>(e.w(), e.h());
        flat.run({from->edit(), from->stride(), e}, e);
        const float c = std::cos(turned(turn)), s = std::sin(turned(turn));
        auto nearness = [&](float x) { return focus / std::max(focus / 8, focus + depth + x * s); };
        auto seen = [&](float x, float y) {
            const float k = nearness(x);
            return Point{vanishing.x + (x * c - vanishing.x) * k, vanishing.y + (y - vanishing.y) * k};
        };
        Rect r{seen(float(e.x0), float(e.y0)).x, seen(float(e.x0), float(e.y0)).y, 1e-3f, 1e-3f};
        for (Point p :
             {seen(float(e.x1), float(e.y0)), seen(float(e.x0), float(e.y1)), seen(float(e.x1), float(e.y1))})
            r = r.unite({p.x, p.y, 1e-3f, 1e-3f});
        left_ = std::floor(r.x);
        top_ = std::floor(r.y);
        const int w = std::clamp(int(std::ceil(r.right()) - left_), 1, 4096),
                  h = std::clamp(int(std::ceil(r.bottom()) - top_), 1, 4096);
        picture_ = make<Bitmap>(w, h);
        uint32_t* out = picture_->edit();
        for (int i = 0; i < w; ++i) {  // every column is a plain stretched column of the card
            const float X = left_ + float(i) + 0.5f - vanishing.x, under = c * focus - s * X;
            if (std::abs(under) < 1e-3f) continue;
            const float x = (vanishing.x * focus + X * (focus + depth)) / under, k = nearness(x);
            if (x < float(e.x0) - 0.5f || x > float(e.x1) + 0.5f) continue;
            const Matrix back{1, 0, 0, 1 / k, x - float(e.x0), 0};
            Source column = place(*from, {0, 0, from->width(), from->height()}, {}, true, false);
            column.way = Source::Sample;
            column.box = {i, 0, i + 1, h};
            column.x0 = i;
            column.y0 = 0;
            column.u0 = std::llround(double(back.tx - 0.5f) * 65536);
            column.v0 = std::llround(
                double(vanishing.y + (top_ + 0.5f - vanishing.y) / k - float(e.y0) - 0.5f) * 65536);
            column.du = column.dv = 0;
            column.duy = 0;
            column.dvy = 65536.0 / double(k);
            drawSource(column, {out, picture_->stride(), {0, 0, w, h}});
        }
    }
    to.picture(*picture_, Matrix::shift(left_, top_), true, false);
}

}  // namespace platform
