#include "tamlings/ui/screens/Rays.h"
#include <cmath>

namespace tamlings {

Rays::Rays(float radius, float strength, const ColorTransform& tint) {
    const auto light = add(make<Picture>(picture("LightRays")));
    const float size = float(light->bitmap->width());
    light->x = light->y = -size / 2;
    light->color = tint;
    scaleX = scaleY = 2 * radius / size;
    alpha = strength;
    blend = Blend::Screen;
    pointer = pointerChildren = false;
}
void Rays::paint(Recorder& r) {
    rotation = float(std::fmod(gameTime() * 6, 360));  // degrees a second
    Container::paint(r);
}

}  // namespace tamlings
