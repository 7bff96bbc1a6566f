// Base of everything with a place in the world.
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
    Cell cell() const {  // less than a cell beyond the world's edge still counts as its first one
        const auto inside = [](float way) { return way > -cellSize && way < 0 ? 0.f : way; };
        return cellAt({inside(x), inside(y)});
    }
    void put(Point place) {
        x = place.x;
        y = place.y;
    }
};

}  // namespace core::engine
