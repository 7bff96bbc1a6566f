/*
 * Chooses the set of row kernels once, while the program starts, and turns a ColorTransform into
 * the fixed-point Tint that those kernels take. The sets are gathered from the plainest to the
 * most demanding, so the last one is the default, and PLATFORM_CPU can ask for another by its
 * name.
 */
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
    // Not only the newest of each set: a virtual processor may have that without the others.
    if (__builtin_cpu_supports("sse4.2") && __builtin_cpu_supports("popcnt")) all.push_back(&px_v2);
    if (__builtin_cpu_supports("avx2") && __builtin_cpu_supports("fma") && __builtin_cpu_supports("bmi2"))
        all.push_back(&px_v3);
#endif
    return all;
}
static const Px* pick() {
    const auto all = pixelKernels();
    const char* want = std::getenv("PLATFORM_CPU");
    for (const Px* kernels : all)
        if (want && !std::strcmp(want, kernels->name)) return kernels;
    // A name that is unknown, or that this machine can't run, is not in the list and ends here
    // too.
    return all.back();
}
const Px* px = pick();

Tint Tint::from(const ColorTransform& color) {
    Tint tint;
    auto fixed = [](float v) { return int(std::lround(v * 256)); };
    if (color == ColorTransform{}) return tint;
    tint.ma = fixed(color.a);
    if (color.addA == 0) {  // c' = (c m + a o) ma: linear in premultiplied pixels
        tint.mr = fixed(color.r * color.a);
        tint.mg = fixed(color.g * color.a);
        tint.mb = fixed(color.b * color.a);
        tint.r = fixed(color.addR / 255 * color.a);
        tint.g = fixed(color.addG / 255 * color.a);
        tint.b = fixed(color.addB / 255 * color.a);
        // With r, g and b at 1 and a at 0.5 the four factors are 128 and nothing is added: Alpha.
        // With r at 0.5 as well, mr is 64 and it takes Linear.
        const bool alike = tint.mr == tint.ma && tint.mg == tint.ma && tint.mb == tint.ma;
        const bool plain = alike && !tint.r && !tint.g && !tint.b && tint.ma >= 0 && tint.ma <= 256;
        tint.kind = plain ? Alpha : Linear;
        if (plain && tint.ma == 256) tint.kind = None;
    } else {
        // An added alpha can't be folded in, so factors and offsets stay apart. These offsets are
        // in steps of 0..255, not times 256 as above.
        tint.mr = fixed(color.r);
        tint.mg = fixed(color.g);
        tint.mb = fixed(color.b);
        tint.r = int(color.addR);
        tint.g = int(color.addG);
        tint.b = int(color.addB);
        tint.a = int(color.addA);
        tint.kind = Full;
    }
    return tint;
}

}  // namespace platform
