// Shows what the server gives: for wishes, chests, quests and purchases, and what has come since the last
// login.
#pragma once
#include "tamlings/world/World.h"

namespace tamlings {

class Zoning;

class Rewards : public Object {
public:
    Rewards(World& world, Zoning& zoning);
    void checkInitialPopups();  // once, when the player first sees the world

private:
    void onReward(const Value& reward);
    void makeAWish();
    void openChest();
    void claimQuest();
    World& world_;
    Zoning& zoning_;
};

}  // namespace tamlings
