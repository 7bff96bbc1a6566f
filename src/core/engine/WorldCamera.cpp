#include "core/engine/WorldObject.h"

namespace core::engine {

void WorldCamera::follow(WorldObject* object) {
    following_ = object;
    if (object) put(object->place());
}
Point WorldCamera::screen() const {
    const Point p = toScreen({x, y});
    return {wholePixel(p.x + offsetX) + shaken_.x, wholePixel(p.y + offsetY) + shaken_.y};
}
void WorldCamera::lookAt(Point screen) { put(toLand(screen - Point{offsetX, offsetY})); }

void WorldCamera::shake(int milliseconds, float hStrength, float vStrength) {
    shakeTime_ = float(milliseconds) / 1000;
    strength_ = {hStrength, vStrength};
    sinceChange_ = 0;
}
void WorldCamera::killShake() {
    shakeTime_ = 0;
    shaken_ = {};
}

void WorldCamera::update(float seconds) {
    constexpr float change = 0.05f;
    if (auto* o = following_.get()) put(o->place());
    if (shakeTime_ == 0) return;
    if (shakeTime_ > 0 && (shakeTime_ -= seconds) <= 0) return killShake();
    if ((sinceChange_ += seconds) < change) return;
    sinceChange_ = std::fmod(sinceChange_, change);
    const auto offset = [](float s) { return -s + std::floor(float(dice().real()) * 2 * s); };
    shaken_.x = offset(strength_.x);
    shaken_.y = offset(strength_.y);
}

}  // namespace core::engine
