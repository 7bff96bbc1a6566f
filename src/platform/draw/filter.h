// What is done to an object's picture as a whole: hero->filters = {Filter::glow(0xffffff00, 8)};
#pragma once
#include "platform/base/geom.h"

namespace platform {

// Plain values: change or tween them while the filter is in an object's list.
struct Filter {
    enum Kind : uint8_t { Blur, Glow, InnerGlow, Shadow, Colors } kind = Blur;
    Color color = 0xff000000;
    float alpha = 1;
    float blurX = 4, blurY = 4;     // pixels, as seen from the object's parent
    float strength = 1;             // up to 100; from 10 on a blur of 2 or 3 is an outline
    float distance = 0, angle = 0;  // of a shadow; 0 degrees is to the right, 90 down
    int quality = 1;                // rounds of blurring; more of them reach further
    ColorMatrix matrix{};

    static Filter blur(float x = 4) { return blur(x, x); }
    static Filter blur(float x, float y) { return {.blurX = x, .blurY = y}; }
    static Filter glow(Color c = 0xffff0000, float size = 6, float strength = 2) {
        return {.kind = Glow, .color = c, .blurX = size, .blurY = size, .strength = strength};
    }
    static Filter innerGlow(Color c = 0xffff0000, float size = 6, float strength = 2) {
        return {.kind = InnerGlow, .color = c, .blurX = size, .blurY = size, .strength = strength};
    }
    static Filter shadow(float distance = 4, float angle = 45, Color c = 0xff000000, float size = 4,
                         float strength = 1) {
        return {.kind = Shadow,
                .color = c,
                .blurX = size,
                .blurY = size,
                .strength = strength,
                .distance = distance,
                .angle = angle};
    }
    static Filter colors(const ColorMatrix& m) { return {.kind = Colors, .matrix = m}; }
};

}  // namespace platform
