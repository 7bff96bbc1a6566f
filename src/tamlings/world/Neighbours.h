// Friends: who is online, visits to their houses, and the help that the player can give there.
#pragma once
#include "tamlings/world/World.h"

namespace tamlings {

class Harvest;
class Zoning;

class Neighbours : public Object {
public:
    Neighbours(World& world, Zoning& zoning, const Harvest& harvest);
    void wait(int64_t milliseconds);  // called as time passes; asks now and then who is online

private:
    void visit(int pid);
    void checkDuel();
    void help(const char* command, const Ref<core::engine::WorldEntity>& somebody, const Value& who);
    void helped(const core::engine::WorldZone& zone, const Value& who);
    Script thank(Ref<core::engine::WorldEntity> somebody, Ref<core::engine::WorldZone> zone);
    World& world_;
    Zoning& zoning_;
    const Harvest& harvest_;
    int64_t sinceCheck_, lastInput_ = wallTime();  // ms
    int sinceRandom_ = 2;                          // checks since the last that asked for somebody new
};

}  // namespace tamlings
