// Made-up pictures of the right sizes, drawn with the platform itself.
#pragma once
#include "platform/draw/shape.h"
#include "platform/text/text.h"
#include <cmath>
#include <cstdio>
#include <string>
#include <vector>
using namespace platform;

struct Random {
    uint32_t s = 1;
    float operator()(float a, float b) {
        s = s * 1664525 + 1013904223;
        return a + (b - a) * float(s >> 8) / 16777216.f;
    }
    int i(int a, int b) { return a + int((*this)(0, float(b - a))); }
};
inline Random rnd;

inline Ref<Bitmap> bake(DisplayObject& o, int w, int h) {
    auto b = make<Bitmap>(w, h);
    b->draw(o);
    return b;
}
inline Color vary(Color c, int by) {
    auto f = [by](uint32_t v) {
        int x = int(v) + rnd.i(-by, by);
        return uint32_t(x < 0 ? 0 : x > 255 ? 255 : x);
    };
    return 0xff000000u | f(c.argb >> 16 & 255) << 16 | f(c.argb >> 8 & 255) << 8 | f(c.argb & 255);
}
inline Ref<Bitmap> tile(Color c) {
    Shape s;
    s.fill(Gradient::linear({0, 0}, {76, 38}, {{0, vary(c, 12)}, {1, vary(c, 12)}}))
        .path({{38, 0}, {76, 19}, {38, 38}, {0, 19}}, true);
    for (int i = 0; i < 5; ++i) s.fill(vary(c, 25)).circle(rnd(26, 50), rnd(12, 26), rnd(1, 2.5f));
    return bake(s, 76, 38);
}
inline Ref<Bitmap> tree(Color c) {
    Shape s;
    s.fill(Color(0x50000000)).ellipse(35, 175, 80, 22);
    s.fill(Gradient::linear({60, 0}, {90, 0}, {{0, 0xff6b4423u}, {1, 0xff3d2510u}}))
        .roundRect(64, 110, 22, 80, 6);
    for (int i = 0; i < 14; ++i) {
        float x = rnd(38, 112), y = rnd(30, 115), r = rnd(22, 34);
        s.fill(Gradient::around(
                   {x - r / 3, y - r / 3}, r * 1.3f,
                   {{0, vary(c, 30)}, {1, vary(Color((c.argb >> 1 & 0x7f7f7f) | 0xff000000u), 10)}}))
            .circle(x, y, r);
    }
    return bake(s, 150, 200);
}
inline Ref<Bitmap> figure(Color c, int w, int h) {
    Shape s;
    float x = w / 2.f;
    s.fill(Color(0x50000000)).ellipse(x - w * .3f, h * .9f, w * .6f, h * .09f);
    s.line(2, 0xff201010u)
        .fill(Gradient::linear({0, h * .4f}, {0, h * .9f},
                               {{0, c}, {1, vary(Color((c.argb >> 1 & 0x7f7f7f) | 0xff000000u), 9)}}))
        .roundRect(x - w * .22f, h * .42f, w * .44f, h * .5f, w * .12f);
    s.roundRect(x - w * .36f, h * .46f, w * .12f, h * .3f, w * .06f)
        .roundRect(x + w * .24f, h * .46f, w * .12f, h * .3f, w * .06f);
    s.fill(Gradient::around({x - w * .08f, h * .2f}, w * .35f, {{0, 0xffffe0c0u}, {1, 0xffd09060u}}))
        .circle(x, h * .28f, w * .24f);
    s.line(0, 0)
        .fill(0xff201010u)
        .circle(x - w * .09f, h * .25f, w * .035f)
        .circle(x + w * .09f, h * .25f, w * .035f);
    return bake(s, w, h);
}
inline Ref<Bitmap> spark(Color c, int size) {
    Shape s;
    float r = size / 2.f;
    s.fill(Gradient::around({r, r}, r - 2,
                            {{0, 0xffffffffu},
                             {.25f, (c.argb & 0xffffff) | 0xd0000000u},
                             {.6f, (c.argb & 0xffffff) | 0x60000000u},
                             {1, c.argb & 0xffffff}}))
        .circle(r, r, r - 2);
    for (int i = 0; i < 8; ++i) {
        float a = i * 0.785f;
        s.fill((c.argb & 0xffffff) | 0xb0000000u)
            .path({{r + r * .9f * std::cos(a), r + r * .9f * std::sin(a)},
                   {r + 8 * std::cos(a + 1.57f), r + 8 * std::sin(a + 1.57f)},
                   {r - 8 * std::cos(a + 1.57f), r - 8 * std::sin(a + 1.57f)}},
                  true);
    }
    return bake(s, size, size);
}
inline Ref<Bitmap> panel(int w, int h, Color c) {
    Shape s;
    s.line(2, 0xff302010u)
        .fill(Gradient::linear({0, 0}, {0, float(h)},
                               {{0, c}, {1, vary(Color((c.argb >> 1 & 0x7f7f7f) | 0xff000000u), 5)}}))
        .roundRect(2, 2, w - 4.f, h - 4.f, 8);
    return bake(s, w, h);
}
inline Ref<Bitmap> landscape(int w, int h) {
    Shape s;
    s.fill(Gradient::linear({0, 0}, {0, float(h)},
                            {{0, 0xff4f8fd0u}, {.55f, 0xffd8ecf8u}, {.56f, 0xff7fae55u}, {1, 0xff3c6a2cu}}))
        .rect(0, 0, float(w), float(h));
    for (int i = 0; i < 30; ++i)
        s.fill(Gradient::around({0, 0}, 1, {{0, 0xffffffffu}, {1, 0xffffffffu}}))
            .fill(Color(0x60ffffffu))
            .ellipse(rnd(0, float(w)), rnd(0, h * .4f), rnd(60, 200), rnd(20, 50));
    for (int i = 0; i < 60; ++i)
        s.fill(vary(0xff5c8c3cu, 25))
            .ellipse(rnd(-50, float(w)), rnd(h * .56f, float(h)), rnd(40, 220), rnd(10, 40));
    auto b = bake(s, w, h);
    b->fill({0, 0, 1, 1}, b->pixel(1, 1));
    return b;
}
