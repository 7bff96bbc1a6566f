#include "platform/draw/px.h"
#include <algorithm>
#include <chrono>
#include <cmath>
#include <cstdio>
#include <vector>
using namespace platform;
namespace platform {
extern const Px px_base, px_v2, px_v3;
}
template <class F>
double mps(double mpx, F f) {
    std::vector<double> t;
    for (int i = 0; i < 41; ++i) {
        auto a = std::chrono::steady_clock::now();
        f();
        t.push_back(std::chrono::duration<double>(std::chrono::steady_clock::now() - a).count());
    }
    std::sort(t.begin(), t.end());
    return mpx / t[t.size() / 2];
}
int main() {
    const int W = 512, H = 512;
    std::vector<uint32_t> d(W * H, 0xff336699u), s(W * H), row(W);
    uint32_t seed = 1;
    for (auto& p : s) {
        seed = seed * 1664525 + 1013904223;
        p = premul(seed);
    }
    double m = W * H / 1e6;
    // the sampler against plain arithmetic
    for (const Px* p : {&px_base, &px_v2, &px_v3}) {
        int worst = 0;
        for (int k = 0; k < 4000; ++k) {
            seed = seed * 1664525 + 1013904223;
            int32_t u = int32_t(seed >> 8 & 0xffffff) + 65536 * 100,
                    v = int32_t(seed >> 4 & 0xffffff) + 65536 * 100,
                    du = k % 3 ? int(seed >> 16) - 32768 : 65536, dv = k % 3 ? int(seed & 0xffff) - 32768 : 0;
            if (k % 5 == 0) u &= ~0xffff;
            p->sample(row.data(), 7, s.data(), W, u, v, du, dv);
            for (int i = 0; i < 7; ++i, u += du, v += dv)
                for (int sh = 0; sh < 32; sh += 8) {
                    auto t = [&](int x, int y) {
                        return double(s[((v >> 16) + y) * W + (u >> 16) + x] >> sh & 255);
                    };
                    double fx = (u & 65535) / 65536., fy = (v & 65535) / 65536.,
                           e = (t(0, 0) * (1 - fx) + t(1, 0) * fx) * (1 - fy) +
                               (t(0, 1) * (1 - fx) + t(1, 1) * fx) * fy;
                    worst = std::max(worst, int(std::fabs(e - (row[i] >> sh & 255)) + .5));
                }
        }
        printf("%s: sampler off by at most %d\n", p->name, worst);
    }
    printf("%-6s %8s %8s %8s %8s %8s %8s %8s %8s %8s\n", "set", "over", "overA", "fill", "add", "screen",
           "overlay", "tint", "shift", "sample");
    for (const Px* p : {&px_base, &px_v2, &px_v3}) {
        auto rows = [&](auto f) {
            return mps(m, [&] {
                for (int y = 0; y < H; ++y) f(&d[y * W], &s[y * W]);
            });
        };
        Tint t = Tint::from({0.5f, 0.6f, 0.7f, 1, 10, 20, 30, 0});
        double a = 0.5, c = std::cos(a), sn = std::sin(a);
        printf("%-6s %8.0f %8.0f %8.0f %8.0f %8.0f %8.0f %8.0f %8.0f %8.0f\n", p->name,
               rows([&](uint32_t* d, uint32_t* s) { p->over(d, s, W); }),
               rows([&](uint32_t* d, uint32_t* s) { p->overAlpha(d, s, W, 128); }),
               rows([&](uint32_t* d, uint32_t*) { p->overFill(d, 0x40201010, W); }),
               rows([&](uint32_t* d, uint32_t* s) { p->blend(Blend::Add, d, s, W); }),
               rows([&](uint32_t* d, uint32_t* s) { p->blend(Blend::Screen, d, s, W); }),
               rows([&](uint32_t* d, uint32_t* s) { p->blend(Blend::Overlay, d, s, W); }),
               rows([&](uint32_t* d, uint32_t*) { p->tint(d, W, t); }),
               mps(m,
                   [&] {
                       for (int y = 0; y < H - 1; ++y)
                           p->shift(row.data(), W - 1, &s[y * W], &s[y * W + W], 77, 30);
                   }),
               mps(m, [&] {
                   for (int y = 0; y < H; ++y)
                       p->sample(row.data(), W, s.data(), W, int((130 + y * 0.3) * 65536),
                                 int((10 + y * 0.4) * 65536), int(c * 0.5 * 65536), int(sn * 0.5 * 65536));
               }));
    }
}
