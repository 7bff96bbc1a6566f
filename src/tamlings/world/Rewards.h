// Shows what the server gives: for wishes, chests, quests and purchases, and what has come since the last
// login.
#pragma once
#include "tamlings/world/World.h"

namespace tamlings {

class Zoning;

class Rewards : public Object {
public:
    Rewards(World& world, Zoning& zoning);
    // When the player is free for the first time, and once more after the welcome in the other edition.
    // Beginners get only what is theirs.
    void checkInitialPopups(bool beginner);

private:
    void onReward(const Value& reward);
    void makeAWish();
    void openChest();
    void claimQuest();
    World& world_;
    Zoning& zoning_;
};

}  // namespace tamlings
