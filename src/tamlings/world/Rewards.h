// What the server gives: wishes, chests, finished quests, purchases; and what waits for whoever comes back.
#pragma once
#include "tamlings/world/World.h"

namespace tamlings {

class Zoning;

class Rewards : public Object {
public:
    Rewards(World& world, Zoning& zoning);
    void checkInitialPopups();  // once, when the player sees the world for the first time

private:
    void onReward(const Value& reward);
    void makeAWish();
    void openChest();
    void claimQuest();
    World& world_;
    Zoning& zoning_;
};

}  // namespace tamlings
