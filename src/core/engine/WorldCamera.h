// Where the viewport looks: at its own place, or at the object that it follows.
#pragma once
#include "core/engine/WorldObject.h"

namespace core::engine {

class WorldCamera : public WorldObject {
public:
    float offsetX = 0, offsetY = 0;    // how far from its place it looks, in pixels
    void follow(WorldObject* object);  // null: it stays where it is
    WorldObject* following() const { return following_.get(); }
    void lookAt(Point screen);

    void shake(int milliseconds, float hStrength = 4, float vStrength = 4);  // -1: until killShake()
    void killShake();

    Point screen() const;  // what lies in the middle of the picture; whole pixels
    void update(float seconds);

private:
    Weak<WorldObject> following_;
    float shakeTime_ = 0, sinceChange_ = 0;  // seconds; shakeTime_ below 0: endless
    Point strength_, shaken_;
};

}  // namespace core::engine
