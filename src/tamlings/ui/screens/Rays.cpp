/*
 * Fits a centred picture to a radius and turns it by the game time that passed between two paints.
 */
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
    pointer = pointerChildren = false;
}
void Rays::paint(Recorder& recorder) {
    const double passed = gameTime() - seen_;
    // Noted even while the rays stand still, or they would jump by the whole pause when they turn
    // again.
    seen_ = gameTime();
    if (turning) rotation = float(std::fmod(rotation + passed * 6, 360));  // degrees a second
    Container::paint(recorder);
}

}  // namespace tamlings
