// The same work by pixman, for comparison in one run: S1's canvas and S2's 24 particles.
#include "art.h"
#include "platform/draw/render.h"
#include <algorithm>
#include <chrono>
#include <pixman.h>
static double now() {
    return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now().time_since_epoch())
        .count();
}
template <class F>
double ms(int n, F f) {
    std::vector<double> t;
    for (int i = 0; i < n; ++i) {
        double a = now();
        f(i);
        t.push_back(now() - a);
    }
    std::sort(t.begin(), t.end());
    return t[t.size() / 2];
}
static pixman_image_t* wrap(const Bitmap& b) {
    return pixman_image_create_bits(PIXMAN_a8r8g8b8, b.width(), b.height(), const_cast<uint32_t*>(b.pixels()),
                                    b.stride() * 4);
}
int main() {
    std::vector<Ref<Bitmap>> art;
    for (int i = 0; i < 6; ++i) art.push_back(tile(0xff6aa84fu));
    for (int i = 0; i < 6; ++i) art.push_back(tree(0xff4c9a3au));
    for (int i = 0; i < 4; ++i) art.push_back(figure(0xff8050a0u, 110, 162));
    std::vector<pixman_image_t*> im;
    for (auto& a : art) im.push_back(wrap(*a));
    struct P {
        int k, x, y;
    };
    std::vector<P> puts;
    for (int i = 0; i < 1658; ++i)
        puts.push_back({i % 6, i % 17 * 76 + (i / 17 & 1 ? 38 : 0), i / 17 % 36 * 19});
    for (int i = 0; i < 140; ++i)
        puts.push_back({i < 120 ? 6 + i % 6 : 12 + i % 4, rnd.i(0, 1130), rnd.i(0, 520)});
    auto c = make<Bitmap>(1280, 720);
    auto* ci = wrap(*c);
    double a = ms(60, [&](int) {
        c->clear();
        for (auto& p : puts) c->put(*art[size_t(p.k)], p.x, p.y);
    });
    double b = ms(60, [&](int) {
        c->clear();
        for (auto& p : puts)
            pixman_image_composite32(PIXMAN_OP_OVER, im[size_t(p.k)], nullptr, ci, 0, 0, 0, 0, p.x, p.y,
                                     art[size_t(p.k)]->width(), art[size_t(p.k)]->height());
    });
    std::printf("S1 canvas: own %.2f ms, pixman %.2f ms, ratio %.1f\n", a, b, b / a);
    auto sp = spark(0xffff8020u, 256);
    auto* si = wrap(*sp);
    pixman_color_t half{0, 0, 0, 0x8000};
    auto* mask = pixman_image_create_solid_fill(&half);
    pixman_image_set_filter(si, PIXMAN_FILTER_BILINEAR, nullptr, 0);
    auto at = [](int i, int f) {
        float s = (200 + 280 * i / 23.f) / 256, r = (i * 15 + f * 3) * .0174533f;
        return Matrix{s * std::cos(r), s * std::sin(r),          -s * std::sin(r),
                      s * std::cos(r), 640.f + (i % 5 - 2) * 60, 360} *
               Matrix::shift(-128, -128);
    };
    a = ms(60, [&](int f) {
        for (int i = 0; i < 24; ++i) c->draw(*sp, {.matrix = at(i, f), .color = {1, 1, 1, .5f}});
    });
    b = ms(30, [&](int f) {
        for (int i = 0; i < 24; ++i) {
            Matrix m = at(i, f), v = m.inverse();
            Rect r = m * Rect{0, 0, 256, 256};
            int x = std::max(0, int(r.x)), y = std::max(0, int(r.y));
            pixman_f_transform ft = {{{v.a, v.c, v.tx}, {v.b, v.d, v.ty}, {0, 0, 1}}};
            pixman_transform t;
            pixman_transform_from_pixman_f_transform(&t, &ft);
            pixman_image_set_transform(si, &t);
            pixman_image_composite32(PIXMAN_OP_OVER, si, mask, ci, x, y, 0, 0, x, y,
                                     std::min(1280, int(r.right()) + 1) - x,
                                     std::min(720, int(r.bottom()) + 1) - y);
        }
    });
    std::printf("S2 particles: own %.2f ms, pixman %.2f ms, ratio %.1f\n", a, b, b / a);
}
