// The people of the world: the player walks up to them, and they have something to say.
#pragma once
#include "tamlings/data/TamlianNews.h"
#include "tamlings/world/World.h"

namespace tamlings {

class Talking : public Object {
public:
    explicit Talking(World& world);

private:
    void vanish();  // who is talked with goes up in smoke
    Script talk(Ref<core::engine::WorldEntity> somebody);
    World& world_;
    Script talk_;
    TamlingsNPC npc_;
    Weak<core::engine::WorldEntity> partner_;
};

}  // namespace tamlings
