#include "platform/draw/px.h"
#include <cmath>
#include <cstdlib>
#include <cstring>

namespace platform {

extern const Px px_base;
#if defined(__x86_64__) && !defined(ONE_CPU)
extern const Px px_v2, px_v3;
#endif

std::vector<const Px*> pixelKernels() {
    std::vector<const Px*> all{&px_base};
#if defined(__x86_64__) && !defined(ONE_CPU)
    __builtin_cpu_init();
    // All that the compiler may use for them: a virtual processor may have the one without the other.
    if (__builtin_cpu_supports("sse4.2") && __builtin_cpu_supports("popcnt")) all.push_back(&px_v2);
    if (__builtin_cpu_supports("avx2") && __builtin_cpu_supports("fma") && __builtin_cpu_supports("bmi2"))
        all.push_back(&px_v3);
#endif
    return all;
}
static const Px* pick() {
    const auto all = pixelKernels();
    const char* want = std::getenv("PLATFORM_CPU");
    for (const Px* p : all)
        if (want && !std::strcmp(want, p->name)) return p;
    return all.back();
}
const Px* px = pick();

Tint Tint::from(const ColorTransform& c) {
    Tint t;
    auto f = [](float v) { return int(std::lround(v * 256)); };
    if (c == ColorTransform{}) return t;
    t.ma = f(c.a);
    if (c.addA == 0) {  // c' = (c m + a o) ma: linear in premultiplied pixels
        t.mr = f(c.r * c.a);
        t.mg = f(c.g * c.a);
        t.mb = f(c.b * c.a);
        t.r = f(c.addR / 255 * c.a);
        t.g = f(c.addG / 255 * c.a);
        t.b = f(c.addB / 255 * c.a);
        bool plain =
            t.mr == t.ma && t.mg == t.ma && t.mb == t.ma && !t.r && !t.g && !t.b && t.ma >= 0 && t.ma <= 256;
        t.kind = !plain ? Linear : t.ma == 256 ? None : Alpha;
    } else {
        t.mr = f(c.r);
        t.mg = f(c.g);
        t.mb = f(c.b);
        t.r = int(c.addR);
        t.g = int(c.addG);
        t.b = int(c.addB);
        t.a = int(c.addA);
        t.kind = Full;
    }
    return t;
}

}  // namespace platform
