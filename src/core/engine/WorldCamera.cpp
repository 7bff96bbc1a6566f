/*
 * Holds the place that the view looks at and turns it into a screen point. update() first copies
 * the place of the followed object, then moves the shake on; screen() adds the offsets and the
 * shake. The object is held weakly: once it is gone, the camera stays at its last place.
 */
#include "core/engine/WorldCamera.h"

namespace core::engine {

void WorldCamera::follow(WorldObject* object) {
    following_ = object;
    if (object) put(object->place());
}
Point WorldCamera::screen() const {
    const Point point = toScreen({x, y});
    return {wholePixel(point.x + offsetX) + shaken_.x, wholePixel(point.y + offsetY) + shaken_.y};
}
// Takes the offsets off, so that screen() gives this point back. While an object is followed, the
// next update() overrides it.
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
    constexpr float change = 0.05f;  // seconds from one place to the next
    if (auto* object = following_.get()) put(object->place());
    if (shakeTime_ == 0) return;
    const bool endless = shakeTime_ < 0;
    if (!endless) shakeTime_ -= seconds;
    if (!endless && shakeTime_ <= 0) return killShake();
    sinceChange_ += seconds;
    if (sinceChange_ < change) return;
    // Keeps the remainder, so that the changes stay in time at uneven frame rates.
    sinceChange_ = std::fmod(sinceChange_, change);
    const auto offset = [](float strength) {
        // Whole pixels if the strength is whole: a draw of 0.5 at strength 4 gives -4 + 4 = 0.
        return -strength + std::floor(float(dice().real()) * 2 * strength);
    };
    shaken_.x = offset(strength_.x);
    shaken_.y = offset(strength_.y);
}

}  // namespace core::engine
