// Starts conversations with the people of the world.
#pragma once
#include "tamlings/data/TamlingsNPC.h"
#include "tamlings/world/ZoneShop.h"

namespace tamlings {

class Talking : public Object {
public:
    Talking(World& world, ZoneShop& zones);

private:
    void end();
    void vanish();  // the partner disappears
    Script talk(Ref<core::engine::WorldEntity> somebody);
    World& world_;
    ZoneShop& zones_;
    Script talk_;
    TamlingsNPC npc_;
    Weak<core::engine::WorldEntity> partner_;
    core::Hold news_;  // a quest that is done is told when everything has been said
    static constexpr size_t NoTalk = SIZE_MAX;
    size_t unlocks_ = NoTalk;  // how many the player had when the conversation began
};

}  // namespace tamlings
