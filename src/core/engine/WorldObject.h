// Base of everything with a place in the world, among it the camera.
#pragma once
#include "core/engine/iso.h"

namespace core::engine {

class WorldCamera;
class WorldZone;

struct RenderState {  // of this frame
    float seconds;    // since the last one
    int ticks;        // the same in thirtieths of a second, for what counts frames
    const WorldCamera& camera;
    WorldZone& worldZone;
};

class WorldObject : public Object {
public:
    float x = 0, y = 0, z = 0;  // plain values: write them, tween them
    Direction direction = Direction::East;
    std::string name;
    Point place() const { return {x, y}; }
    Cell cell() const { return cellAt({x, y}); }
    void put(Point place) {
        x = place.x;
        y = place.y;
    }
};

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
