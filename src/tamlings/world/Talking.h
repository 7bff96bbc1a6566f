// Starts conversations with characters in the world.
#pragma once
#include "tamlings/data/TamlingsNPC.h"
#include "tamlings/world/ZoneShop.h"

namespace tamlings {

class Talking : public Object {
public:
    Talking(World& world, ZoneShop& zones);

private:
    void end();
    void vanish();  // removes the character
    Script talk(Ref<core::engine::WorldEntity> somebody);
    World& world_;
    ZoneShop& zones_;
    Script talk_;
    TamlingsNPC npc_;
    Weak<core::engine::WorldEntity> partner_;
    core::Hold news_;  // finished quests are announced after the conversation
    static constexpr size_t NoTalk = SIZE_MAX;
    size_t unlocks_ = NoTalk;  // the player's unlocked things when it began
};

}  // namespace tamlings
