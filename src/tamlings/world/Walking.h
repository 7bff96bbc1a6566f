// The player's steps: towards the pointer that is held, to the place that is clicked, up to the thing that is
// pressed. What a thing does when the player has reached it is told by World::actions.
#pragma once
#include "tamlings/world/World.h"

namespace tamlings {

class Walking : public Object {
public:
    explicit Walking(World& world);
    void step();  // before everybody walks
    void interact(const Ref<core::engine::WorldEntity>& thing);

private:
    bool isLed() const;
    void walkTo(core::engine::Cell cell);
    void goNear(const core::engine::WorldEntity& thing);
    void arrived();
    Script forcedWalk(core::engine::Cell by, float speed);
    World& world_;
    bool straight_ = false;  // the last step led straight to the pointer
    Weak<core::engine::WorldEntity> waiting_;
};

}  // namespace tamlings
