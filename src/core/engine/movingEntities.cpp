/*
 * Moves things a little further at each update, counted in ticks so that the speed does not hang
 * on the frame rate. Floating things and rising words change their height, parallax things their
 * drawing offset, and fading ones their alpha until they mark themselves dead. makeEntity() picks
 * the class for a map's item by the keys of its record.
 */
#include "core/engine/movingEntities.h"
#include <algorithm>
#include "core/engine/WorldCamera.h"

namespace core::engine {

FloatingEntity::FloatingEntity(const Value& record, const Value& how)
    : WorldEntity(record), jumps_(how["type"].text() == "simpleJump") {
    const Value& data = how["data"];
    float end = 20;
    data.read("startZ", start_);
    // endZ is a height, not a distance: from 5 to 25 is a rise of 20. Without it the rise is 20
    // from any start.
    if (data.read("endZ", end)) end -= start_;
    rise_ = end < 0 ? end + 0.1f : end - 0.1f;  // a little short: no height lies between two pixels
    data.read("time", time_);
    // At least 2, because height() divides by time_ - 1.
    time_ = std::clamp(time_, 2, 10000);
    if (jumps_) data.read("delay", delay_);
    delay_ = std::clamp(delay_, 0, 10000);
    // Any tick of the cycle, so that things alike do not move in step. With 30 ticks and no delay
    // these are 0 to 58.
    if (how.has("random")) tick_ = dice().whole(0, 2 * time_ - 2 + delay_);
    z = height(tick_);
}
float FloatingEntity::height(int tick) const {
    const int last = time_ - 1;
    // Up and down share the top tick: of 30 ticks, 29 is the top, 30 is 28/29 of the way and 58
    // the ground. During the delay the maximum holds it at 0.
    const float way = float(tick <= last ? tick : std::max(0, 2 * last - tick)) / float(last);
    return start_ + std::round(rise_ * ease(jumps_ ? Ease::SineOut : Ease::SineInOut, way));
}
void FloatingEntity::update(const RenderState& frame) {
    WorldEntity::update(frame);
    if (!floating) return;
    tick_ = (tick_ + frame.ticks) % (2 * time_ - 1 + delay_);
    z = height(tick_);
}

FloatingTextEntity::FloatingTextEntity(const std::string& message, const FloatingText& how) : how_(how) {
    sprite = textSprite(message, 20);
    z = how.startZ;
}
void FloatingTextEntity::update(const RenderState& frame) {
    // A rise that ends comes first: 30 ticks of it and a delay of 30 start the fading at tick 60.
    const int fades = how_.fadeDelay + (how_.distance == 0 ? 0 : how_.time);
    // Tick by tick, so that one slow frame ends where several quick ones would.
    for (int i = 0; i < frame.ticks && !dead; ++i, ++tick_) {
        if (how_.distance == 0)
            z += how_.riseRate;
        else if (tick_ < how_.time)
            z = how_.startZ +
                how_.distance * ease(Ease::SineOut, float(tick_) / float(std::max(1, how_.time - 1)));
        if (tick_ < fades) continue;
        alpha *= how_.fadeRate;
        dead = alpha <= 0.01f;
    }
}

void VanishingEntity::update(const RenderState& frame) {
    WorldEntity::update(frame);
    // Waits for the sheet, or it could have faded before it was ever seen. A failed download
    // counts as loaded, so it still ends.
    if (!start || !sprite || !sprite->loaded()) return;
    // At -5 a tick, full alpha is gone after 51 ticks.
    alpha += fadeRate / 255 * float(frame.ticks);
    dead = alpha <= 0.001f;
}

ParallaxEntity::ParallaxEntity(const Value& record, const Value& how) : WorldEntity(record) {
    how["data"].read("xRatio", xRatio_);
    how["data"].read("yRatio", yRatio_);
}
void ParallaxEntity::update(const RenderState& frame) {
    WorldEntity::update(frame);
    // Named with its class because the parameter hides the method.
    const auto& picture = WorldEntity::frame();
    if (!picture) return;
    const Point here = toScreen(place(), z), view = frame.camera.screen();
    // Worked out afresh from the place, so nothing adds up: with the view 100 pixels to the right
    // and a ratio of 0.2 it is shifted by 20.
    drawOffsetX = (view.x - here.x) * xRatio_;
    drawOffsetY = (view.y - here.y - float(picture->height()) / 2) * yRatio_;
}

Ref<WorldEntity> makeEntity(const Value& record) {
    // A record with both keys floats. The result is never null, but its sprite may be.
    if (record.has("float")) return make<FloatingEntity>(record, record["float"]);
    if (record.has("parallax")) return make<ParallaxEntity>(record, record["parallax"]);
    return make<WorldEntity>(record);
}

}  // namespace core::engine
