// The people of the world: the player walks up to them, and they have something to say.
#pragma once
#include "tamlings/world/World.h"

namespace tamlings {

class Talking : public Object {
public:
    explicit Talking(World& world);

private:
    void vanish();  // who is talked with goes up in smoke
    World& world_;
    Weak<core::engine::WorldEntity> partner_;
};

}  // namespace tamlings
