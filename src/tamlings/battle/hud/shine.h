// Light rays behind what is new. They come when their window has arrived.
#pragma once
#include "core/display/Panel.h"

namespace tamlings::battle {

inline void shineBehind(core::Panel& window, float x, float y, float scale,
                        const ColorTransform& color = {1, 0.82f, 0.32f, 0.55f}) {
    const auto rays = window.icon("LightRays", x, y, core::Middle, scale);
    window.addAt(rays, 0);
    rays->color = color;
    tweenFrom(rays, 0.5, {.alpha = 0});
}

}  // namespace tamlings::battle
