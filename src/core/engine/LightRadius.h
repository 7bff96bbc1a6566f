// Darkness with light in its middle, for zones that ask for it; the world lays it over its viewport.
#pragma once
#include "core/core.h"

namespace core::engine {

class LightRadius : public Shape {
public:
    explicit LightRadius(float radius = 500, float darkAlpha = 0.6f) : radius(radius), darkAlpha(darkAlpha) {
        pointer = false;
    }
    const float radius, darkAlpha;
    void resize(float width, float height) {
        const Color dark = Color::rgb(0, darkAlpha);
        clear()
            .fill(
                Gradient::around({width / 2, height / 2}, radius, {{30 / 255.f, Color(0)}, {1, dark}}, 0.5f))
            .rect(0, 0, width, height);
    }
};

}  // namespace core::engine
