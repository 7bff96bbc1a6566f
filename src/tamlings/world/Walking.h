// Walks the player towards the held pointer, to a clicked place, or up to a clicked thing, whose action then
// runs (World::actions).
#pragma once
#include "tamlings/world/World.h"

namespace tamlings {

class Walking : public Object {
public:
    explicit Walking(World& world);
    void step();  // before all figures move
    void interact(const Ref<core::engine::WorldEntity>& thing);

private:
    bool isLed() const;
    void walkTo(core::engine::Cell cell);
    void goNear(const core::engine::WorldEntity& thing);
    void arrived();
    Script forcedWalk(core::engine::Cell by, float speed);
    World& world_;
    bool straight_ = false;  // the last step was straight towards the pointer
    Weak<core::engine::WorldEntity> waiting_;
};

}  // namespace tamlings
